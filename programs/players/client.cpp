// The client as players have it. An argument is the address of a page or game: marquell://open?page=DEPOSIT
#include <SDL.h>

#include <cstdio>

#include "app/DesktopEntry.h"
#include "app/Window.h"
#include "app/startup/CasinoChange.h"
#include "core/CountryContainer.h"
#include "engine/data/Localization.h"
#include "engine/device/DeepLink.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"

namespace {

// Its window shows something else, or hangs.
void TellThatItRuns() {
  const auto& languages = core::CountryContainer::Current().languages;
  const std::string first = languages.empty() ? "en" : languages.front().langCode;
  engine::Localization::Instance().SetLanguage(engine::Preferences::Shared().GetText("language", first));
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Marquell", engine::Term("RunsAlready").c_str(), nullptr);
}

}  // namespace

int main(int count, char** words) {
  using namespace engine;
  try {
    DeepLink& opened = DeepLink::Shared();
    if (count > 1) opened.address = words[1];
    if (opened.IsHandedOver()) return 0;
    if (!OwnUserFolder(10)) {  // after an update the last one may still be ending
      TellThatItRuns();
      return 0;
    }
    app::ForgetOtherCasino();
    opened.Listen();
    app::AddToDesktop();
    app::Window window;
    World::Current().LoadScene("LoadingScene");
    window.Run();
    return 0;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "marquell: %s\n", failure.what());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Marquell", failure.what(), nullptr);
    return 1;
  }
}
