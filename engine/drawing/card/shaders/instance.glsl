layout(location = 0) in vec3 corner;
layout(location = 1) in vec3 cornerNormal;
layout(location = 2) in vec4 cornerColour;
layout(location = 8) in vec3 cornerOutward;
layout(location = 3) in vec4 row0;  // the instance's world matrix
layout(location = 4) in vec4 row1;
layout(location = 5) in vec4 row2;
layout(location = 6) in vec4 copyTint;
layout(location = 7) in vec4 copyExtra;
uniform mat4 viewProjection;
uniform vec3 eye;

vec3 placeInWorld() {
  vec4 p = vec4(corner, 1.0);
  return vec3(dot(row0, p), dot(row1, p), dot(row2, p));
}

// Right for uneven sizes too.
vec3 normalInWorld(vec3 n) {
  n /= row0.xyz * row0.xyz + row1.xyz * row1.xyz + row2.xyz * row2.xyz;
  return normalize(vec3(dot(row0.xyz, n), dot(row1.xyz, n), dot(row2.xyz, n)));
}
