#include instance.glsl
uniform float width;
flat out vec3 ink;
out vec3 place;

void main() {
  ink = sqrt(vec3(0.003, 0.008, 0.021) + 0.15 * copyExtra.rgb);  // aura and flash hardly show: a crowd lives by its outlines
  place = placeInWorld();
  float w = (viewProjection * vec4(place, 1.0)).w;
  if (cornerColour.a < 0.5) place += normalInWorld(cornerOutward) * width * w;

  // A little further back: no stray lines between solids that touch.
  place += normalize(place - eye) * width * w * 5.0;
  gl_Position = viewProjection * vec4(place, 1.0);
}
