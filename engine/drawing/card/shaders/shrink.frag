uniform sampler2D picture;
uniform vec2 pixel;  // of the result
uniform float threshold;
in vec2 uv;
out vec4 result;

void main() {
  vec3 sum = vec3(0.0);
  for (int i = 0; i < 16; i++) {
    vec3 c = texture(picture, uv + (vec2(i & 3, i >> 2) - 1.5) * pixel / 4.0).rgb;
    sum += c * smoothstep(threshold, threshold + 0.3, max(c.r, c.g));  // only warm light blooms, not pale mist
  }
  result = vec4(sum / 16.0, 1.0);
}
