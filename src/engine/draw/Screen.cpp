/*
 * Gives the program its window, though all state lives in the one Device. Drawing goes to the
 * device's screen buffer, from which Present copies to the window and Read takes its pixels.
 */
#include "engine/draw/Screen.h"

#include <SDL.h>

#include "engine/draw/Gl.h"

namespace engine {

Screen::Screen(int width, int height, const std::string& title) { Device::Instance().Show(width, height, title); }

// The window is only hidden, so a later Screen can show it again.
Screen::~Screen() { SDL_HideWindow(Device::Instance().window); }

Vec2 Screen::Size() const {
  Device& device = Device::Instance();
  int width = device.width, height = device.height;
  // On dense screens the drawable area has more pixels than the window has points.
  if (!device.isOffscreen) SDL_GL_GetDrawableSize(device.window, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

float Screen::PixelsPerPoint() const {
  int width = 0, height = 0;
  SDL_GetWindowSize(Device::Instance().window, &width, &height);
  // A drawable 2560 wide in a window of 1280 gives 2.
  return Device::Instance().isOffscreen || width == 0 ? 1 : Size().x / static_cast<float>(width);
}

void Screen::Resize(int width, int height) { Device::Instance().Resize(width, height); }

void Screen::Present() {
  Device& device = Device::Instance();
  if (device.isOffscreen) return glFinish();
  int width = static_cast<int>(Size().x), height = static_cast<int>(Size().y);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, device.screenBuffer);
  // Buffer 0 is the window's own; it must be filled before the swap shows it.
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  SDL_GL_SwapWindow(device.window);
}

void Screen::AwaitInput(uint32_t milliseconds) const {
  // Given null, SDL leaves the event in the queue for the next poll.
  if (Device::Instance().isOffscreen) SDL_Delay(milliseconds);  // there SDL would look a thousand times a second
  else SDL_WaitEventTimeout(nullptr, static_cast<int>(milliseconds));
}

Bitmap Screen::Read() {
  Vec2 size = Size();
  return ReadPixels(Device::Instance().screenBuffer, static_cast<int>(size.x), static_cast<int>(size.y));
}

SDL_Window* Screen::Window() const { return Device::Instance().window; }

}  // namespace engine
