uniform sampler2D picture, bloom;
uniform vec2 pixel;  // of the result
uniform float bloomStrength;
uniform vec3 tint;
uniform vec4 corners;
in vec2 uv;
out vec4 result;

vec3 at(vec2 aside) { return min(texture(picture, uv + aside * pixel).rgb, 1.0); }

float bright(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }

// Blends along an edge, never across it.
vec3 smoothed() {
  float a = bright(at(vec2(-0.5, -0.5))), b = bright(at(vec2(0.5, -0.5))), middle = bright(at(vec2(0.0)));
  float c = bright(at(vec2(-0.5, 0.5))), d = bright(at(vec2(0.5, 0.5)));
  vec2 along = vec2(c + d - a - b, a + c - b - d);
  along = clamp(along / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008)), -8.0, 8.0);
  vec3 near = 0.5 * (at(along / -6.0) + at(along / 6.0)), wide = 0.5 * near + 0.25 * (at(along * -0.5) + at(along * 0.5));
  // The wide blend has left the edge if it is darker or brighter than anything around.
  float least = min(middle, min(min(a, b), min(c, d))), most = max(middle, max(max(a, b), max(c, d)));
  return bright(wide) < least || bright(wide) > most ? near : wide;
}

void main() {
#ifdef SMOOTH
  vec3 c = smoothed();
#else
  vec3 c = at(vec2(0.0));
#endif
#ifdef BLOOM
  c += texture(bloom, uv).rgb * bloomStrength * (1.0 - 0.6 * c);
#endif
  vec2 p = uv * 2.0 - 1.0;
  result = vec4(mix(c * tint, corners.rgb, corners.a * smoothstep(0.55, 2.0, p.x * p.x + 0.9 * p.y * p.y)), 1.0);
}
