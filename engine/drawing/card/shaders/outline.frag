out vec4 result;

void main() {
  result = vec4(0.05, 0.089, 0.15, 1.0);
}
