#include sight.glsl
uniform vec3 eye;
in vec3 place;
out vec4 result;

#ifdef AT_CORNERS
in vec4 inShade;
in vec3 inSun;

void main() {
  giveWay(place, eye);
  result = vec4(mix(inShade.rgb, inSun, smoothstep(0.0, 1.0, inShade.a)), 1.0);
}
#else
#include lighting.glsl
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

void main() {
  giveWay(place, eye);
  Surface surface = Surface(place, normalize(normal.xyz), eye - place, colour, tint, extra.rgb);
  vec3 c = lit(surface, lampsOn(surface), smoothstep(0.0, 1.0, sunEdge(surface)) * normal.w);

#ifdef DISSOLVES
  float left = leftOfDying();
  if (left < 0.0) discard;
  c += vec3(0.62, 0.72, 0.81) * (1.0 - smoothstep(0.0, 0.12, left));  // the holes have pale edges
#endif

  result = vec4(toned(fogged(c, surface)), 1.0);
}
#endif
