uniform sampler2D picture, bloom;
uniform vec2 pixel;  // of the result
uniform float bloomStrength;
uniform vec3 tint;
uniform vec4 corners;
in vec2 uv;
out vec4 result;

float bright(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }

// From a scene that is larger than the result, in its pixels.
vec3 between(vec2 aside) { return min(texture(picture, uv + aside * pixel).rgb, 1.0); }

// From a scene of the result's size. Without a graphics card this is much cheaper than a filtered read.
vec3 neighbour(int right, int up) {
  ivec2 at = clamp(ivec2(gl_FragCoord.xy) + ivec2(right, up), ivec2(0), textureSize(picture, 0) - 1);
  return min(texelFetch(picture, at, 0).rgb, 1.0);
}

// Blends along an edge, never across it.
vec3 smoothedBetween() {
  float a = bright(between(vec2(-0.5, -0.5)));
  float b = bright(between(vec2(0.5, -0.5)));
  float c = bright(between(vec2(-0.5, 0.5)));
  float d = bright(between(vec2(0.5, 0.5)));
  float middle = bright(between(vec2(0.0)));
  vec2 along = vec2(c + d - a - b, a + c - b - d);
  along = clamp(along / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008)), -8.0, 8.0);
  vec3 near = 0.5 * (between(along / -6.0) + between(along / 6.0));
  vec3 wide = 0.5 * near + 0.25 * (between(along * -0.5) + between(along * 0.5));

  // The wide blend has left the edge if it is darker or brighter than anything around.
  float least = min(middle, min(min(a, b), min(c, d)));
  float most = max(middle, max(max(a, b), max(c, d)));
  return bright(wide) < least || bright(wide) > most ? near : wide;
}

// The same from the four neighbours alone.
vec3 smoothedByNeighbours() {
  vec3 left = neighbour(-1, 0);
  vec3 right = neighbour(1, 0);
  vec3 down = neighbour(0, -1);
  vec3 up = neighbour(0, 1);
  float acrossContrast = abs(bright(right - left));
  float upContrast = abs(bright(up - down));
  float contrast = acrossContrast + upContrast;
  vec3 along = ((left + right) * upContrast + (up + down) * acrossContrast) / (2.0 * contrast + 1e-5);
  return mix(neighbour(0, 0), along, 0.66 * smoothstep(0.04, 0.25, contrast));
}

void main() {
#if defined(SHRUNK)
  vec3 c = smoothedBetween();
#elif defined(SMOOTH)
  vec3 c = smoothedByNeighbours();
#else
  vec3 c = neighbour(0, 0);
#endif

#ifdef BLOOM
  c += texture(bloom, uv).rgb * bloomStrength * (1.0 - 0.6 * c);
#endif

  vec2 p = uv * 2.0 - 1.0;
  result = vec4(mix(c * tint, corners.rgb, corners.a * smoothstep(0.55, 2.0, p.x * p.x + 0.9 * p.y * p.y)), 1.0);
}
