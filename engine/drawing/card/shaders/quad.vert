#include copy.glsl
uniform float lift;
out vec2 uv;
out vec4 tint;
flat out vec4 form;

void main() {
  vec3 place = placeInWorld();
  uv = corner.xy;
  tint = copyTint * vec4(cornerColour.rgb, 1.0 - cornerColour.a);
  form = copyExtra;
  // Lifted towards the eye: the same pixel, but nearer.
  gl_Position = viewProjection * vec4(place + normalize(eye - place) * lift, 1.0);
}
