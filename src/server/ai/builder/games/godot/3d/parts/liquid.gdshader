shader_type spatial;
// Lava, water or slime: slow waves of a lighter colour over the whole surface.

uniform vec4 color : source_color = vec4(1.0, 0.35, 0.1, 1.0);
uniform float glow = 0.6;

varying vec3 place;

void vertex() {
	place = (MODEL_MATRIX * vec4(VERTEX, 1.0)).xyz;
}

void fragment() {
	vec2 p = place.xz * 0.4;
	float wave = sin(p.x + TIME * 0.7 + sin(p.y * 1.3 + TIME * 0.4) * 1.6)
			* sin(p.y - TIME * 0.5 + sin(p.x * 1.1 - TIME * 0.3) * 1.6);
	vec3 light = mix(color.rgb, vec3(1.0, 0.95, 0.7), 0.35);
	ALBEDO = mix(color.rgb, light, smoothstep(0.45, 0.62, wave));
	EMISSION = ALBEDO * glow;
	ROUGHNESS = 0.6;
}
