#include lighting.glsl
uniform sampler2D picture;
in vec2 uv;
in vec3 toEye;
flat in vec3 farColour;
out vec4 result;

// The picture has all but the far fog, which moves with the eye. Squared, colours mix as light does.
void main() {
  vec3 c = texture(picture, uv).rgb;
  result = vec4(sqrt(mix(c * c, farColour * farColour, hazeAt(toEye))), 1.0);
}
