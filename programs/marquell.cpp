// The client: opens the lobby, or with "look PLACE FILE.png" draws one place into a picture.
#include <cstdio>

int main() {
  std::puts("marquell");
  return 0;
}
