// The light on a solid. solid.vert works it out for each corner, or solid.frag for each pixel.
// LAND and FIGURE choose the kind of solid; with neither it is the sea of mist, which no lamp or cloud reaches.
uniform vec3 sunWay, sunLight, skyLight, lowLight, rimLight, lampLight, lowFog, farFog;
uniform vec4 fogRange;  // height from x down to y, distance from z to w

const int MOST_LAMPS = 12;
uniform vec4 lamps[MOST_LAMPS];  // place, and 1 / reach; an unused one reaches nothing

const vec3 GREY = vec3(0.3, 0.6, 0.1);

struct Surface {
  vec3 place;
  vec3 normal;
  vec3 toEye;
  vec4 colour;  // a: the share that shines by itself
  vec4 tint;    // a: rim light
  vec3 glow;
};

// The count is fixed, so that the compiler writes the loop out.
float lampsOn(Surface surface) {
  float sum = 0.0;
#if defined(LAND) || defined(FIGURE)
  for (int i = 0; i < MOST_LAMPS; i++) {
    vec3 way = lamps[i].xyz - surface.place;
    float squared = dot(way, way) + 1e-6;
    float inverse = inversesqrt(squared);
    float near = max(1.0 - squared * inverse * lamps[i].w, 0.0);
    sum += near * near * smoothstep(-0.35, 0.55, dot(surface.normal, way) * inverse);
  }
#endif
  return sum;
}

// Two steps with a soft edge between them: below 0 is shade, above 1 is sun.
float sunEdge(Surface surface) {
  return (dot(surface.normal, -sunWay) - 0.06) / 0.2;
}

// In linear light. 'sun' is the share of the sun that arrives.
vec3 lit(Surface surface, float lamp, float sun) {
  vec3 own = surface.colour.rgb * surface.colour.rgb;
  vec3 albedo = own * surface.tint.rgb * surface.tint.rgb;
  vec3 warm = lampLight * lamp;
  vec3 c = albedo * (mix(lowLight, skyLight, surface.normal.y * 0.5 + 0.5) + sunLight * sun);

#ifdef FIGURE
  c += albedo * mix(warm, vec3(dot(warm, GREY)), 0.45);                        // lamps leave figures their own colour
  float rim = surface.tint.a * min(2.0 * dot(surface.colour.rgb, GREY), 1.0);  // dark faces stay dark
  float edge = 1.0 - clamp(dot(surface.normal, normalize(surface.toEye)), 0.0, 1.0);
  c += rimLight * rim * edge * edge * edge * (0.35 + 0.65 * sun);
  c += surface.glow * (0.3 + own);                                             // or a hit would whiten the face, too
#else
  c += warm * mix(albedo, vec3(dot(albedo, GREY)), 0.65);                      // but turn the ground to gold
#endif

  return mix(c, own * 1.15, surface.colour.a);
}

// The share of the far fog.
float hazeAt(vec3 toEye) {
  float haze = clamp((length(toEye) - fogRange.z) / (fogRange.w - fogRange.z), 0.0, 1.0);
  return haze * haze;
}

vec3 fogged(vec3 c, Surface surface) {
  c = mix(c, lowFog, smoothstep(0.0, 1.0, (fogRange.x - surface.place.y) / (fogRange.x - fogRange.y)));
  return mix(c, farFog, hazeAt(surface.toEye));
}

// From linear light to the picture's colour. Bright light rolls off instead of clipping.
vec3 toned(vec3 c) {
  c /= 1.0 + max(c - 0.8, 0.0) * 0.6;
  return sqrt(max(mix(vec3(dot(c, GREY)), c, 1.12), 0.0));
}
