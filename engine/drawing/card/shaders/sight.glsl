// With GIVES_WAY a solid leaves out points, in a fine and even pattern, where it covers something that has to stay in sight.
#ifdef GIVES_WAY
const int MOST_IN_SIGHT = 4;
uniform vec4 inSight[MOST_IN_SIGHT];  // where it stands upright: its middle, and 1 / half its width

const float FLATTER = 0.65;   // its height counts for less, since it is taller than wide
const float MOST_OPEN = 0.8;  // what covers it still shows

float openAt(vec3 place, vec3 eye) {
  float open = 0.0;
  for (int i = 0; i < MOST_IN_SIGHT; i++) {
    // Seen through this place, a point on the upright plane in which the thing stands.
    vec3 way = inSight[i].xyz - eye;
    float share = dot(place.xz - eye.xz, way.xz) / dot(way.xz, way.xz);
    vec3 aside = ((place - eye) / share - way) * inSight[i].w;
    aside.y *= FLATTER;

    float covers = 1.0 - smoothstep(0.4, 1.0, dot(aside, aside));
    open = max(open, covers * smoothstep(0.0, 0.03, 1.0 - share));
  }
  return MOST_OPEN * open;
}

void giveWay(vec3 place, vec3 eye) {
  ivec2 at = ivec2(gl_FragCoord.xy) & 3;
  const float order[16] = float[](0., 8., 2., 10., 12., 4., 14., 6., 3., 11., 1., 9., 15., 7., 13., 5.);
  if ((order[at.y * 4 + at.x] + 0.5) / 16.0 < openAt(place, eye)) discard;
}
#else
void giveWay(vec3 place, vec3 eye) {}
#endif
