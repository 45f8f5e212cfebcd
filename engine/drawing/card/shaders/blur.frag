uniform sampler2D picture;
uniform vec2 way;  // one pixel, across or up
in vec2 uv;
out vec4 result;

vec3 pair(float far) { return texture(picture, uv + way * far).rgb + texture(picture, uv - way * far).rgb; }

// A bell curve over nine pixels; looking between two pixels reads both.
void main() {
  result = vec4(0.227 * texture(picture, uv).rgb + 0.3162 * pair(1.3846) + 0.0703 * pair(3.2308), 1.0);
}
