#include instance.glsl
#include lighting.glsl
uniform vec4 clouds[2];  // tiling and offset of two layers
uniform float cloudStrength;

out vec3 place;

#ifdef AT_CORNERS
out vec4 inShade;  // a: the sun's edge
out vec3 inSun;
#else
out vec4 normal;   // w: the share of the sun that the clouds let through
out vec4 colour;
flat out vec4 tint;
flat out vec4 extra;  // added light, and the share that has dissolved
#endif

float cloud(vec3 at, vec4 layer) {
  vec2 p = (at.xz / 20.0 * layer.xy + layer.zw) * 6.2832;
  return sin(p.x + 1.3 * sin(p.y)) * sin(p.y + 1.3 * cos(p.x));
}

float sunThroughClouds(vec3 at) {
#ifdef LAND
  return 1.0 - cloudStrength * smoothstep(0.0, 0.9, cloud(at, clouds[0]) + 0.5 * cloud(at, clouds[1]));
#else
  return 1.0;
#endif
}

void main() {
  vec3 at = placeInWorld();
  vec3 facing = normalInWorld(cornerNormal);
  float sun = sunThroughClouds(at);
  gl_Position = viewProjection * vec4(at, 1.0);
  place = at;

#ifdef AT_CORNERS
  // Both finished colours, so that the pixel can keep the edge between them sharp.
  Surface surface = Surface(at, facing, eye - at, cornerColour, copyTint, copyExtra.rgb);
  float lamp = lampsOn(surface);
  inShade = vec4(toned(fogged(lit(surface, lamp, 0.0), surface)), sunEdge(surface));
  inSun = toned(fogged(lit(surface, lamp, sun), surface));
#else
  normal = vec4(facing, sun);
  colour = cornerColour;
  tint = copyTint;
  extra = copyExtra;
#endif
}
