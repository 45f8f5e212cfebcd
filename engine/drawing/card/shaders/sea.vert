#include instance.glsl
#include lighting.glsl
out vec2 uv;
out vec3 toEye;
flat out vec3 farColour;

void main() {
  vec3 place = placeInWorld();
  uv = corner.xy * 0.5 + 0.5;
  toEye = eye - place;
  farColour = toned(farFog);
  gl_Position = viewProjection * vec4(place, 1.0);
}
