#include instance.glsl
uniform float lift;
out vec2 uv;
flat out vec3 form;

// Only a filled mesh has colours of its own at its corners.
#ifndef FILL
flat
#endif
out vec4 tint;

void main() {
  vec3 place = placeInWorld();
  uv = corner.xy;
  tint = copyTint * vec4(cornerColour.rgb, 1.0 - cornerColour.a);
  form = copyExtra.xyz;

  // Lifted towards the eye: the same pixel, but nearer.
  gl_Position = viewProjection * vec4(place + normalize(eye - place) * lift, 1.0);
}
