in vec2 uv;         // from -1 to 1
in vec4 tint;
flat in vec4 form;  // the kind, two numbers y and z, and how much it adds light instead of covering
out vec4 result;
const int DISC = 0, RING = 1, TRAIL = 2, BAR = 3, SPARK = 4, AREA = 5, CAST = 6, FILL = 7;
const int ARC = 8, BUBBLE = 9, PLUS = 10, ARROW = 11, BOLT = 12, DARK = 13;

// smoothstep, which itself is not defined for falling edges.
float ease(float from, float to, float x) {
  float t = clamp((x - from) / (to - from), 0.0, 1.0);
  return t * t * (3.0 - 2.0 * t);
}

void main() {
  float r = length(uv), t = uv.x * 0.5 + 0.5, s = abs(uv.y), y = form.y, z = form.z, a = 0.0;
  vec3 c = tint.rgb, white = vec3(1.0, 0.98, 0.9);
  int kind = int(form.x + 0.5);
  if (kind == DISC) a = pow(ease(1.0, 0.0, r), y);                  // y: tightness
  if (kind == CAST)                                                 // its foot at -x
    a = ease(0.0, 0.1, t) * (1.0 - t) * (1.0 - 0.4 * t) * ease(1.0, 0.55 - 0.55 * t, s / mix(0.55, 0.95, t));
  if (kind == DARK) a = 0.45 + 0.55 * ease(0.1, 1.0, r);            // the whole screen, least in its middle
#ifndef SOFT
  float e = fwidth(r);
  if (kind == FILL) a = 1.0;
  if (kind == RING)                                                 // y: radius, z: half width
    a = ease(z + e, z - e, abs(r - y)) + 0.3 * ease(y - 0.35, y, r) * step(r, y);
  if (kind == TRAIL) {                                              // its head at +x
    float across = s / mix(0.09, 0.9, t);
    a = t * t * ease(1.0, 0.25, across) * ease(1.0, 0.9, uv.x);
    c = mix(c, white, ease(0.55, 0.0, across) * t);
  }
  if (kind == BAR) {                                                // y: height by width, z: filled share
    float d = length(max(vec2(abs(uv.x) - 1.0 + y, s * y), 0.0)), f = fwidth(uv.y * y) * 1.5;
    vec3 face = mix(c, vec3(1.0), 0.25 * step(0.15, uv.y));
    c = mix(vec3(0.055, 0.09, 0.149), face, ease(y * 0.66, y * 0.66 - f, d) * step(t, z));
    a = 0.94 * ease(y, y - f, d);
  }
  if (kind == SPARK) a = ease(0.0, 0.25, 1.0 - sqrt(abs(uv.x)) - sqrt(s));
  float around = abs(atan(uv.y, uv.x));
  if (kind == AREA) {                                               // y: the share of its time that is gone, z: half angle
    float inside = min(1.0 - r, z > 3.14 ? 1.0 : (z - around) * r);
    a = (0.1 + 0.2 * step(r, y) + ease(0.06 + e, 0.06 - e, inside)) * ease(0.0, e, inside);
  }
  if (kind == ARC) {                                                // bulges to +x; y: thickness, z: half angle
    float turn = around / z, w = y * sqrt(max(1.0 - turn * turn, 0.0));
    a = ease(w + e, w * 0.4, abs(r - 0.97 + w)) * step(turn, 1.0);
    c = mix(c, white, ease(0.93 - w, 0.99, r) * 0.8);
  }
  if (kind == BUBBLE)                                               // y: thinness
    a = (0.12 + 0.88 * pow(min(r, 1.0), y)) * ease(1.0, 1.0 - 2.0 * e, r) + 0.5 * ease(0.2, 0.0, length(uv - vec2(-0.4, 0.5)));
  if (kind == PLUS) a = step(min(abs(uv.x), s), 0.3) * step(max(abs(uv.x), s), 0.95);
  if (kind == ARROW) {                                              // points to +x; y: thickness
    float d = uv.x + s, f = 1.5 * fwidth(d);
    a = ease(1.0, 1.0 - f, d) * ease(1.0 - y - f, 1.0 - y, d) * ease(-1.0, f - 1.0, uv.x) * ease(1.0, 1.0 - f, s);
  }
  if (kind == BOLT) {                                               // its foot at -y; y: how it is bent
    float k = (uv.y + 1.0) * 3.0, i = floor(k) + floor(y * 7.0);
    vec2 bend = fract(sin(vec2(i, i + 1.0) * 12.9898) * 43758.5453) - 0.5;
    float d = abs(uv.x - 1.1 * mix(k < 1.0 ? 0.0 : bend.x, bend.y, fract(k))) / min(0.2 + k * 0.4, 1.0);
    a = (ease(0.18, 0.1, d) + 0.4 * ease(0.65, 0.0, d)) * ease(1.0, 0.7, uv.y);
    c = mix(c, white, ease(0.14, 0.04, d));
  }
#endif
  a = clamp(a, 0.0, 1.0) * min(tint.a, 1.0);
  result = vec4(c * a, a * (1.0 - form.w));                         // premultiplied
}
