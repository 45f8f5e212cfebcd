#include sight.glsl
uniform vec3 eye;
in vec3 place;
flat in vec3 ink;
out vec4 result;

void main() {
  giveWay(place, eye);
  result = vec4(ink, 1.0);
}
