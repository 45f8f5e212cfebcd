uniform vec4 lamps[12];  // place and reach
uniform int lampCount;

float lampsAt(vec3 at, vec3 n) {
  float sum = 0.0;
  for (int i = 0; i < lampCount; i++) {
    vec3 way = lamps[i].xyz - at;
    float far = length(way), near = max(1.0 - far / lamps[i].w, 0.0);
    sum += near * near * smoothstep(-0.35, 0.55, dot(n, way) / far);
  }
  return sum;
}
