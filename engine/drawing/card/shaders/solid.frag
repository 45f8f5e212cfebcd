out vec4 result;

#ifdef AT_CORNERS
in vec4 inShade;
in vec3 inSun;

void main() {
  result = vec4(mix(inShade.rgb, inSun, smoothstep(0.0, 1.0, inShade.a)), 1.0);
}
#else
#include lighting.glsl
uniform vec3 eye;
in vec3 place;
in vec4 normal;
in vec4 colour;
flat in vec4 tint;
flat in vec4 extra;

// Round holes that grow from the hem upwards. Below 0 the pixel has gone.
float leftOfDying() {
  vec3 q = place * 9.0;
  q += 0.6 * sin(q.yzx * 1.7);
  return 0.4 + 0.3 * sin(q.x) * sin(q.y) * sin(q.z) + 0.3 * place.y - extra.a;
}

// A sheer figure leaves out points in a fine, even pattern, so that what stands behind it shows through.
bool letsThrough(float share) {
  ivec2 at = ivec2(gl_FragCoord.xy) & 3;
  const float order[16] = float[](0., 8., 2., 10., 12., 4., 14., 6., 3., 11., 1., 9., 15., 7., 13., 5.);
  return (order[at.y * 4 + at.x] + 0.5) / 16.0 < share;
}

void main() {
  Surface surface = Surface(place, normalize(normal.xyz), eye - place, colour, tint, extra.rgb);
  vec3 c = lit(surface, lampsOn(surface), smoothstep(0.0, 1.0, sunEdge(surface)) * normal.w);

#ifdef DISSOLVES
  if (extra.a < 0.0) {
    if (letsThrough(-extra.a)) discard;
  } else {
    float left = leftOfDying();
    if (left < 0.0) discard;
    c += vec3(0.62, 0.72, 0.81) * (1.0 - smoothstep(0.0, 0.12, left));  // the holes have pale edges
  }
#endif

  result = vec4(toned(fogged(c, surface)), 1.0);
}
#endif
