flat in vec3 ink;
out vec4 result;

#ifdef GIVES_WAY
uniform vec3 eye;
in vec3 place;
#include sight.glsl
#endif

void main() {
#ifdef GIVES_WAY
  if (isLeftOut(place, eye)) discard;
#endif

  result = vec4(ink, 1.0);
}
