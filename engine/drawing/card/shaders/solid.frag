#include lighting.glsl
uniform vec3 eye, sunWay, sunLight, skyLight, lowLight, rimLight, lampLight, lowFog, farFog;
uniform vec4 fogRange;  // height from x down to y, distance from z to w
in vec3 place, normal;
in vec4 colour;
flat in vec4 tint, extra;
in float lamp, sun;
out vec4 result;
const vec3 grey = vec3(0.3, 0.6, 0.1);

void main() {
  vec3 n = normalize(normal), toEye = eye - place;
  vec3 own = colour.rgb * colour.rgb, albedo = own * tint.rgb * tint.rgb;  // squared: linear light
  float far = length(toEye), lit = smoothstep(0.06, 0.26, dot(n, -sunWay));  // two steps with a soft edge
#ifdef PIXEL_LAMPS
  vec3 warm = lampLight * lampsAt(place, n);
#else
  vec3 warm = lampLight * lamp;
#endif

#ifdef SCENERY
  vec3 c = albedo * (mix(lowLight, skyLight, n.y * 0.5 + 0.5) + sunLight * lit * sun);
  c += warm * mix(albedo, vec3(dot(albedo, grey)), 0.65);  // lamps turn the ground to gold
  c = mix(c, own * 1.15, colour.a);
#else
  // Dying: round holes with pale edges, growing from the hem upwards.
  float left = 1.0;
  if (extra.a > 0.0) {
    vec3 q = place * 9.0;
    q += 0.6 * sin(q.yzx * 1.7);
    left = 0.4 + 0.3 * sin(q.x) * sin(q.y) * sin(q.z) + 0.3 * place.y - extra.a;
    if (left < 0.0) discard;
  }
  vec3 c = albedo * (mix(lowLight, skyLight, n.y * 0.5 + 0.5) + sunLight * lit);
  c += albedo * mix(warm, vec3(dot(warm, grey)), 0.45);  // but leave figures their own colour
  float rim = tint.a * min(2.0 * dot(colour.rgb, grey), 1.0);  // dark faces stay dark
  float edge = 1.0 - clamp(dot(n, toEye) / far, 0.0, 1.0);
  c += rimLight * rim * edge * edge * edge * (0.35 + 0.65 * lit);
  c = mix(c + extra.rgb, own * 1.15, colour.a) + vec3(0.62, 0.72, 0.81) * (1.0 - smoothstep(0.0, 0.12, left));
#endif

  float haze = clamp((far - fogRange.z) / (fogRange.w - fogRange.z), 0.0, 1.0);
  c = mix(mix(c, lowFog, smoothstep(0.0, 1.0, (fogRange.x - place.y) / (fogRange.x - fogRange.y))), farFog, haze * haze);
  c /= 1.0 + max(c - 0.8, 0.0) * 0.6;  // bright light rolls off instead of clipping
  result = vec4(sqrt(max(mix(vec3(dot(c, grey)), c, 1.12), 0.0)), 1.0);
}
