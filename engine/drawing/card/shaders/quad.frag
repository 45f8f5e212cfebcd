// Compiled once for each QuadKind, with its name defined.
in vec2 uv;         // from -1 to 1
flat in vec3 form;  // the kind's two numbers, and how much it adds light instead of covering
#ifndef FILL
flat
#endif
in vec4 tint;
out vec4 result;

const vec3 WHITE = vec3(1.0, 0.98, 0.9);

// smoothstep, which itself is not defined for falling edges.
float ease(float from, float to, float x) {
  float t = clamp((x - from) / (to - from), 0.0, 1.0);
  return t * t * (3.0 - 2.0 * t);
}

// The share of the pixel that the mark takes. It may change the colour.
float cover(inout vec3 colour) {
  float r = length(uv);
  float pixel = fwidth(r);
  float along = uv.x * 0.5 + 0.5;
  float aside = abs(uv.y);

#if defined(FILL)
  return 1.0;

#elif defined(AREA)
  float timeGone = form.x;
  float halfAngle = form.y;
  float around = abs(atan(uv.y, uv.x));
  float inside = min(1.0 - r, halfAngle > 3.14 ? 1.0 : (halfAngle - around) * r);
  float rim = ease(0.06 + pixel, 0.06 - pixel, inside);
  return (0.1 + 0.2 * step(r, timeGone) + rim) * ease(0.0, pixel, inside);

#elif defined(CAST)  // its foot at -x
  float across = aside / mix(0.55, 0.95, along);
  return ease(0.0, 0.1, along) * (1.0 - along) * (1.0 - 0.4 * along) * ease(1.0, 0.55 - 0.55 * along, across);

#elif defined(TRAIL)  // its head at +x
  float across = aside / mix(0.09, 0.9, along);
  colour = mix(colour, WHITE, ease(0.55, 0.0, across) * along);
  return along * along * ease(1.0, 0.25, across) * ease(1.0, 0.9, uv.x);

#elif defined(DISC)
  float tightness = form.x;
  return pow(ease(1.0, 0.0, r), tightness);

#elif defined(BUBBLE)
  float thinness = form.x;
  float gleam = 0.5 * ease(0.2, 0.0, length(uv - vec2(-0.4, 0.5)));
  return (0.12 + 0.88 * pow(min(r, 1.0), thinness)) * ease(1.0, 1.0 - 2.0 * pixel, r) + gleam;

#elif defined(ARC)  // bulges to +x
  float thickness = form.x;
  float halfAngle = form.y;
  float turn = abs(atan(uv.y, uv.x)) / halfAngle;
  float width = thickness * sqrt(max(1.0 - turn * turn, 0.0));
  colour = mix(colour, WHITE, ease(0.93 - width, 0.99, r) * 0.8);
  return ease(width + pixel, width * 0.4, abs(r - 0.97 + width)) * step(turn, 1.0);

#elif defined(RING)
  float radius = form.x;
  float halfWidth = form.y;
  float innerGlow = 0.3 * ease(radius - 0.35, radius, r) * step(r, radius);
  return ease(halfWidth + pixel, halfWidth - pixel, abs(r - radius)) + innerGlow;

#elif defined(BOLT)  // its foot at -y
  float seed = floor(form.x * 7.0);
  float height = (uv.y + 1.0) * 3.0;  // in bends
  float piece = floor(height) + seed;
  vec2 bends = fract(sin(vec2(piece, piece + 1.0) * 12.9898) * 43758.5453) - 0.5;
  float middle = 1.1 * mix(height < 1.0 ? 0.0 : bends.x, bends.y, fract(height));
  float away = abs(uv.x - middle) / min(0.2 + height * 0.4, 1.0);
  colour = mix(colour, WHITE, ease(0.14, 0.04, away));
  return (ease(0.18, 0.1, away) + 0.4 * ease(0.65, 0.0, away)) * ease(1.0, 0.7, uv.y);

#elif defined(SPARK)
  return ease(0.0, 0.25, 1.0 - sqrt(abs(uv.x)) - sqrt(aside));

#elif defined(PLUS)
  return step(min(abs(uv.x), aside), 0.3) * step(max(abs(uv.x), aside), 0.95);

#elif defined(ARROW)  // points to +x
  float thickness = form.x;
  float ahead = uv.x + aside;
  float soft = 1.5 * fwidth(ahead);
  float band = ease(1.0, 1.0 - soft, ahead) * ease(1.0 - thickness - soft, 1.0 - thickness, ahead);
  return band * ease(-1.0, soft - 1.0, uv.x) * ease(1.0, 1.0 - soft, aside);

#elif defined(BAR)
  float height = form.x;  // by its width
  float filled = form.y;
  float away = length(max(vec2(abs(uv.x) - 1.0 + height, aside * height), 0.0));
  float soft = fwidth(uv.y * height) * 1.5;
  vec3 face = mix(colour, vec3(1.0), 0.25 * step(0.15, uv.y));
  colour = mix(vec3(0.055, 0.09, 0.149), face, ease(height * 0.66, height * 0.66 - soft, away) * step(along, filled));
  return 0.94 * ease(height, height - soft, away);

#elif defined(DARK)  // the whole screen, least in its middle
  return 0.45 + 0.55 * ease(0.1, 1.0, r);
#endif
}

void main() {
  vec3 colour = tint.rgb;
  float alpha = clamp(cover(colour), 0.0, 1.0) * min(tint.a, 1.0);
  result = vec4(colour * alpha, alpha * (1.0 - form.z));  // premultiplied
}
