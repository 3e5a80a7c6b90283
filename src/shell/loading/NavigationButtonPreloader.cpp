#include "shell/loading/NavigationButtonPreloader.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/popups/ShowPopup.h"
#include "shell/loading/GameLoader.h"
#include "shell/pages/WordsBeforeLeaving.h"

namespace shell {
namespace {
const Component::Known<NavigationButtonPreloader> known;
}

void NavigationButtonPreloader::OnStart() {
  NavigationButton::OnStart();
  gameLoader = GetController<GameLoader>();
  if (auto* popups = GetController<IPopupManager>())
    popups->PopupHide.Subscribe(this, &NavigationButtonPreloader::OnPopupHide);
}

// Closed without an answer: the player stays.
void NavigationButtonPreloader::OnPopupHide(services::IPopup* hidden) {
  if (popup && popup.Get() == hidden) Stay();
}

void NavigationButtonPreloader::SetupCancelButton(const GameLoaderData& data, bool isCustom) {
  CloseQuestion();  // it was about the game before, such as that of a battle that has begun meanwhile
  ChangeButtonInteractable(true);
  loaderData = data;
  if (customCanvasGroup) customCanvasGroup->SetAlpha(isCustom ? 1 : 0);
  if (defCanvasGroup) defCanvasGroup->SetAlpha(isCustom ? 0 : 1);
  watching.Stop();
  watching = Watch();
}

Routine NavigationButtonPreloader::Watch() {
  yesClicked = false;
  while (!IsBuilt() && !yesClicked) {
    if (canvas) canvas->SetEnabled(loaderData.GamePage && !loaderData.GamePage->IsRecovery());
    co_await NextFrame();
    if (!gameLoader || !gameLoader->IsActive()) break;  // the game didn't come; the next wait isn't for it
  }
  CloseQuestion();
  if (canvas) canvas->SetEnabled(false);
}

void NavigationButtonPreloader::CloseQuestion() {
  services::IPopup* open = popup;
  if (!open) return;
  Settle(false);
  if (auto* popups = GetController<IPopupManager>()) popups->HidePopup(open);
}

void NavigationButtonPreloader::OnClickHandler() {
  EndClick();
  if (!gameLoader || !gameLoader->IsActive() || IsBuilt() || popup) return;
  Analytic::Send(
      {"mq_preloader_back_to_lobby", {{"time_after_start_load", Time().real - loaderData.StartPreloaderTime}}});
  popup = ShowPopup(PopupData::Universal, "Attention", "AbortDownload", {"Exit", WhileAlive(this, [this] { Leave(); })},
                    PopupButton{"Cancel", WhileAlive(this, [this] { Stay(); })});
  if (!popup) return;
  popup->UpdateTitle(Upper(Term("Attention")));
  if (const std::string more = WordsBeforeLeaving({PageId}); !more.empty())  // of the battle that loads its game
    popup->UpdateMainText(Term("AbortDownload") + "\n" + more);
  gameLoader->BackToLobbyPopupShowed = true;
  if (loaderData.GamePage) loaderData.GamePage->SetBackToLobbyStateChange(true, false);
}

void NavigationButtonPreloader::Settle(bool leaves) {
  popup = nullptr;
  if (gameLoader) gameLoader->BackToLobbyPopupShowed = false;
  if (loaderData.GamePage) loaderData.GamePage->SetBackToLobbyStateChange(false, leaves);
}

// Not through the lock that keeps two taps apart: the page is told that the player leaves, so he must.
void NavigationButtonPreloader::Leave() {
  if (!popup) return;  // the question is closed, and still moves out
  yesClicked = !IsBuilt();
  Settle(yesClicked);
  if (yesClicked) OpenPageAnyway(PageId, param, IsOverlapped);
  Analytic::Send({"mq_preloader_popup_back_to_lobby", {{"exit_popup_btn_clicked", yesClicked}}});
}

void NavigationButtonPreloader::Stay() {
  Settle(false);
  Analytic::Send({"mq_preloader_popup_back_to_lobby", {{"exit_popup_btn_clicked", false}}});
}

}  // namespace shell
