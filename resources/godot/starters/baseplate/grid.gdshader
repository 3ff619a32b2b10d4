shader_type spatial;
// Grid lines every `cell` metres, worked out from the world position: no texture, any size of floor.

uniform vec4 base_color : source_color = vec4(0.3, 0.5, 0.27, 1.0);
uniform vec4 line_color : source_color = vec4(0.21, 0.37, 0.19, 1.0);
uniform float cell = 4.0;
uniform float line_width = 0.05;

varying vec3 world_position;

void vertex() {
	world_position = (MODEL_MATRIX * vec4(VERTEX, 1.0)).xyz;
}

void fragment() {
	vec2 place = mod(world_position.xz, cell);
	vec2 d = min(place, cell - place);
	vec2 aa = max(fwidth(world_position.xz), vec2(0.0001));
	vec2 line = 1.0 - smoothstep(vec2(line_width), line_width + aa, d);
	// Far away a pixel covers whole cells: without this the lines flicker there.
	line *= 1.0 - smoothstep(cell * 0.1, cell * 0.5, aa);
	ALBEDO = mix(base_color.rgb, line_color.rgb, max(line.x, line.y));
	ROUGHNESS = 0.9;
}
