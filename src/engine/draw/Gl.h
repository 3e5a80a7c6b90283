#pragma once
// Only files in engine/draw include it.
#include <GLES3/gl3.h>

#include <string>
#include <vector>

#include "engine/draw/Bitmap.h"

struct SDL_Window;

namespace engine {

// The one window and its drawing context, made when first needed and kept until the process ends, so that textures
// never outlive what they belong to.
class Device {
 public:
  static Device& Instance();

  SDL_Window* window = nullptr;
  void* context = nullptr;
  int width = 1280, height = 720;  // pixels
  bool blueFirst = false;          // how textures keep their colours
  GLuint screenBuffer = 0;         // drawn on in place of the window, whose own picture doesn't last
  GLuint screenTexture = 0;        // its pixels
  uint64_t screenVersion = 0;      // grows with each drawing on it
  bool isOffscreen = false;        // then there is no more of a window, and it can have any size

  void Show(int newWidth, int newHeight, const std::string& title);
  void Resize(int newWidth, int newHeight);
  void FitScreenBuffer(int newWidth, int newHeight);
  void Reserve(int textureWidth, int textureHeight) const;  // room for the bound texture

 private:
  Device();
  int bufferWidth = 0, bufferHeight = 0;
};

// Pixels on the graphics side, premultiplied. Freed with its last owner.
struct Texture {
  static inline size_t pixels = 0;   // of all textures
  static inline double seconds = 0;  // this thread's work to find room for them: much only where software draws
  GLuint id = 0;
  int width = 0, height = 0;
  Texture(int width, int height);
  ~Texture();
  Texture(const Texture&) = delete;

  // Where textures were written to since the screen was last drawn.
  struct Written {
    GLuint texture = 0;  // none: any
    Area part;           // 0 to 1
  };
  static inline std::vector<Written> written;
  static void TellWritten(GLuint texture, Area part = {{}, {1, 1}});

  // Draw calls reach the graphics card at the end of drawing. A texture that is freed before is deleted only after
  // that.
  static inline int drawings = 0;
  static inline std::vector<GLuint> leaving;
  static void EndDrawing();
  // In the margin around it, its edge pixels are repeated.
  void Write(int x, int y, const Bitmap& bitmap, bool isPremultiplied = false, int margin = 0);
  static void Premultiply(Bitmap& bitmap);  // on any thread
};

// A buffer that draws into a texture.
GLuint MakeBuffer(const Texture& texture);
Bitmap ReadPixels(GLuint buffer, int width, int height);  // upright, colours no longer premultiplied

GLuint MakeProgram(const char* vertex, const char* fragment);

}  // namespace engine
