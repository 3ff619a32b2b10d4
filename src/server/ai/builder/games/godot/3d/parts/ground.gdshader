shader_type spatial;
// Grass, sand or snow: soft patches of a lighter tone, and far away the colour of the horizon. On a volcano
// the cracks glow, and in the sea there is a net of sunlight.

uniform vec4 color : source_color = vec4(0.35, 0.65, 0.3, 1.0);
uniform vec4 horizon : source_color = vec4(0.7, 0.85, 0.95, 1.0);
uniform vec4 glow : source_color = vec4(0.0, 0.0, 0.0, 1.0);

varying vec3 place;

void vertex() {
	place = (MODEL_MATRIX * vec4(VERTEX, 1.0)).xyz;
}

float patches(vec2 p) {
	return sin(p.x + 1.7 * sin(p.y * 0.8)) * sin(p.y + 1.7 * sin(p.x * 1.1 + 2.0));
}

void fragment() {
	float far = length(VERTEX);
	float large = patches(place.xz * 0.23);
	float small = patches(place.zx * 0.9 + 5.0) * (1.0 - smoothstep(25.0, 60.0, far));
	vec3 tone = color.rgb * (1.0 + 0.1 * smoothstep(-0.05, 0.05, large) + 0.06 * smoothstep(0.3, 0.4, small));
	ALBEDO = mix(tone, horizon.rgb, 0.75 * smoothstep(50.0, 230.0, far));
	EMISSION = glow.rgb * (1.0 - smoothstep(0.02, 0.07, abs(large + 0.25 * small))) * (1.0 - smoothstep(30.0, 90.0, far));
	ROUGHNESS = 0.95;
}
