#include "engine/draw/FullScreen.h"

#include <SDL.h>

#include "engine/device/AppLifecycle.h"

namespace engine {

bool IsFullScreen() {
  SDL_Window* window = SDL_GL_GetCurrentWindow();
  return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0;
}

void SetFullScreen(bool on) {
  if (SDL_Window* window = SDL_GL_GetCurrentWindow())
    SDL_SetWindowFullscreen(window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void AskForAttention() {
  SDL_Window* window = SDL_GL_GetCurrentWindow();
  if (window && !AppLifecycle::Shared().HasFocus()) SDL_FlashWindow(window, SDL_FLASH_UNTIL_FOCUSED);
}

}  // namespace engine
