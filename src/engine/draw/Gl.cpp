#include "engine/draw/Gl.h"

#include <GLES2/gl2ext.h>
#include <SDL.h>

#include <cstring>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/draw/FrameStart.h"

namespace engine {
namespace {

void MakeSmooth() {  // the bound texture
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

}  // namespace

Device& Device::Instance() {
  static Device* device = new Device();
  return *device;
}

Device::Device() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(std::string("No display to draw on: ") + SDL_GetError());
  isOffscreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  window = SDL_CreateWindow("Marquell", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                            SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  context = window ? SDL_GL_CreateContext(window) : nullptr;
  if (!context) throw std::runtime_error(std::string("No OpenGL ES 3 here: ") + SDL_GetError());
  SDL_GL_SetSwapInterval(1);
  // The software renderer has a path for flat pictures, twice as fast, that only knows blue before red.
  auto text = [](GLenum name) { return std::string_view(reinterpret_cast<const char*>(glGetString(name))); };
  blueFirst = text(GL_RENDERER).find("llvmpipe") != std::string_view::npos &&
              text(GL_EXTENSIONS).find("GL_EXT_texture_format_BGRA8888") != std::string_view::npos;
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  FitScreenBuffer(width, height);
}

void Device::Show(int newWidth, int newHeight, const std::string& title) {
  SDL_SetWindowTitle(window, title.c_str());
  Resize(newWidth, newHeight);
  SDL_ShowWindow(window);
}

void Device::Resize(int newWidth, int newHeight) {
  newWidth = std::clamp(newWidth, 1, 8192);
  newHeight = std::clamp(newHeight, 1, 8192);
  if (!isOffscreen) {
    SDL_SetWindowSize(window, newWidth, newHeight);
    return;
  }
  width = newWidth;
  height = newHeight;
  FitScreenBuffer(width, height);
}

void Device::FitScreenBuffer(int newWidth, int newHeight) {
  if (newWidth == bufferWidth && newHeight == bufferHeight) return;
  bufferWidth = newWidth;
  bufferHeight = newHeight;
  ++screenVersion;
  if (!screenBuffer) glGenFramebuffers(1, &screenBuffer);
  if (screenTexture) glDeleteTextures(1, &screenTexture);
  glGenTextures(1, &screenTexture);
  glBindTexture(GL_TEXTURE_2D, screenTexture);
  Reserve(bufferWidth, bufferHeight);
  MakeSmooth();
  glBindFramebuffer(GL_FRAMEBUFFER, screenBuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, screenTexture, 0);
}

void Device::Reserve(int textureWidth, int textureHeight) const {
  if (blueFirst)
    glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, textureWidth, textureHeight, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  else glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, textureWidth, textureHeight);
}

Texture::Texture(int width, int height) : width(width), height(height) {
  Device::Instance();
  pixels += static_cast<size_t>(width) * height;
  glGenTextures(1, &id);
  glBindTexture(GL_TEXTURE_2D, id);
  const double before = WorkOfThread();
  Device::Instance().Reserve(width, height);
  seconds += WorkOfThread() - before;
  TellWritten(id);
  MakeSmooth();
}

void Texture::TellWritten(GLuint texture, Area part) {
  if (written.size() < 100) written.push_back({texture, part});
  else written.assign(1, {});  // the screen isn't being drawn: one entry says that all may have changed
}

Texture::~Texture() {
  pixels -= static_cast<size_t>(width) * height;
  if (drawings > 0) leaving.push_back(id);
  else glDeleteTextures(1, &id);
}

void Texture::EndDrawing() {
  if (--drawings > 0 || leaving.empty()) return;
  glDeleteTextures(static_cast<GLsizei>(leaving.size()), leaving.data());
  leaving.clear();
}

void Texture::Premultiply(Bitmap& bitmap) {
  uint8_t* pixels = bitmap.pixels.data();
  for (size_t i = 0; i < bitmap.pixels.size(); i += 4) {
    unsigned alpha = pixels[i + 3];
    for (size_t part = i; part < i + 3; ++part) pixels[part] = static_cast<uint8_t>((pixels[part] * alpha + 127) / 255);
  }
}

void Texture::Write(int x, int y, const Bitmap& bitmap, bool isPremultiplied, int margin) {
  if (bitmap.IsEmpty()) return;
  if (!isPremultiplied) {
    Bitmap ready = bitmap;
    Premultiply(ready);
    return Write(x, y, ready, true, margin);
  }
  Vec2 whole{static_cast<float>(width), static_cast<float>(height)};
  TellWritten(id, {Vec2(x - 1, y - 1) / whole, Vec2(bitmap.width + 2, bitmap.height + 2) / whole});
  glBindTexture(GL_TEXTURE_2D, id);
  const bool blueFirst = Device::Instance().blueFirst;
  if (!blueFirst && !margin) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, bitmap.width, bitmap.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    bitmap.pixels.data());
    return;
  }
  constexpr int strip = 32;  // rows: finding memory for all of a large picture would take longer than the rest
  const int width = bitmap.width + 2 * margin, height = bitmap.height + 2 * margin;
  std::vector<uint32_t> pixels(static_cast<size_t>(width) * std::min(strip, height));
  for (int top = 0; top < height; top += strip) {
    const int rows = std::min(strip, height - top);
    uint32_t* row = pixels.data();
    for (int i = 0; i < rows; ++i, row += width) {
      std::memcpy(row + margin, bitmap.At(0, std::clamp(top + i - margin, 0, bitmap.height - 1)),
                  static_cast<size_t>(bitmap.width) * 4);
      std::fill_n(row, margin, row[margin]);
      std::fill_n(row + margin + bitmap.width, margin, row[margin + bitmap.width - 1]);
    }
    if (blueFirst)
      for (uint32_t* pixel = pixels.data(); pixel < row; ++pixel)
        *pixel = (*pixel & 0xFF00FF00) | (*pixel >> 16 & 0xFF) | (*pixel & 0xFF) << 16;
    glTexSubImage2D(GL_TEXTURE_2D, 0, x - margin, y - margin + top, width, rows, blueFirst ? GL_BGRA_EXT : GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels.data());
  }
}

GLuint MakeBuffer(const Texture& texture) {
  Texture::TellWritten(texture.id);
  GLuint buffer = 0;
  glGenFramebuffers(1, &buffer);
  glBindFramebuffer(GL_FRAMEBUFFER, buffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.id, 0);
  return buffer;
}

Bitmap ReadPixels(GLuint buffer, int width, int height) {
  Bitmap lying(width, height), upright(width, height);
  glBindFramebuffer(GL_FRAMEBUFFER, buffer);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, lying.pixels.data());
  for (int y = 0; y < height; y++) {
    std::memcpy(upright.At(0, y), lying.At(0, height - 1 - y), static_cast<size_t>(width) * 4);
    for (int x = 0; x < width; x++) {
      uint8_t* p = upright.At(x, y);
      if (p[3] == 0 || p[3] == 255) continue;
      for (int part = 0; part < 3; part++)
        p[part] = static_cast<uint8_t>(std::min(255, (p[part] * 255 + p[3] / 2) / p[3]));
    }
  }
  return upright;
}

namespace {

GLuint Compile(GLenum kind, const char* source) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (!good) {
    char text[2000] = {};
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    MQLogger::LogError(std::string("A shader does not compile: ") + text);
  }
  return shader;
}

}  // namespace

GLuint MakeProgram(const char* vertex, const char* fragment) {
  GLuint program = glCreateProgram(), first = Compile(GL_VERTEX_SHADER, vertex),
         second = Compile(GL_FRAGMENT_SHADER, fragment);
  glAttachShader(program, first);
  glAttachShader(program, second);
  glBindAttribLocation(program, 0, "place");
  glBindAttribLocation(program, 1, "on");
  glBindAttribLocation(program, 2, "color");
  glLinkProgram(program);
  glDeleteShader(first);
  glDeleteShader(second);
  GLint good = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &good);
  if (!good) {
    char text[2000] = {};
    glGetProgramInfoLog(program, sizeof text, nullptr, text);
    MQLogger::LogError(std::string("A shader does not link: ") + text);
  }
  return program;
}

}  // namespace engine
