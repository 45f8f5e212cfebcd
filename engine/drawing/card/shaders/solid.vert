#include copy.glsl
#include lighting.glsl
uniform vec4 clouds[2];  // tiling and offset of two layers
uniform float cloudStrength;
out vec3 place, normal;
out vec4 colour;       // a: the share that shines by itself
flat out vec4 tint;    // a: rim light
flat out vec4 extra;   // added light, and the share that has dissolved
out float lamp, sun;

float cloud(vec4 layer) {
  vec2 p = (place.xz / 20.0 * layer.xy + layer.zw) * 6.2832;
  return sin(p.x + 1.3 * sin(p.y)) * sin(p.y + 1.3 * cos(p.x));
}

void main() {
  place = placeInWorld();
  normal = normalInWorld(cornerNormal);
  colour = cornerColour;
  tint = copyTint;
  extra = copyExtra;
  lamp = 0.0;
  sun = 1.0;
#ifdef CORNER_LAMPS
  lamp = lampsAt(place, normal);
#endif
#if defined(SCENERY) && (defined(CORNER_LAMPS) || defined(PIXEL_LAMPS))
  sun -= cloudStrength * smoothstep(0.0, 0.9, cloud(clouds[0]) + 0.5 * cloud(clouds[1]));
#endif
  gl_Position = viewProjection * vec4(place, 1.0);
}
