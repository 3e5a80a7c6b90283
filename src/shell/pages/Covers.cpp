#include "shell/pages/Covers.h"

#include <algorithm>

#include "core/ControllersManager.h"
#include "services/popups/IPopupManager.h"
#include "services/web/JivoWindow.h"
#include "services/web/WebViewManager.h"
#include "shell/loading/IGameLoader.h"
#include "shell/menu/AnimatedMenu.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {

template <class T> bool Is(bool (*open)(const T&)) {
  const T* found = FindController<T>();
  return found && open(*found);
}

bool Lies(Cover cover) {
  switch (cover) {
    case Cover::Popup:
      return Is<IPopupManager>([](const auto& popups) { return popups.CurrentPopup() != nullptr; });
    case Cover::WebPage:
      return Is<WebViewManager>([](const auto& web) { return web.Page() != nullptr; }) ||
             Is<JivoWindow>([](const auto& chat) { return chat.IsActive(); });
    case Cover::Menu:
      return Is<AnimatedMenu>([](const auto& menu) { return menu.IsMenuShow(); });
    case Cover::LoadingScreen:
      return Is<IGameLoader>([](const auto& loader) { return loader.IsActive(); });
    case Cover::Page:
      return Is<IPageNavigator>([](const auto& pages) { return pages.CurrentOverlappedPage() != nullptr; });
  }
  return false;
}

}  // namespace

bool IsCoveredBy(std::initializer_list<Cover> covers) { return std::ranges::any_of(covers, Lies); }

}  // namespace shell
