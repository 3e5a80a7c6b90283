#include "services/popups/ShowPopup.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/scene/World.h"

namespace services {

IPopup* ShowPopup(PopupData kind, const char* title, const char* text, PopupButton first,
                  std::optional<PopupButton> second) {
  auto* manager = GetController<IPopupManager>();
  if (!manager) return nullptr;
  auto translated = [](const char* term) { return Term(term); };
  MQLogger::Log(Format("Popup: {0}; {1}; {2}; {3}", title, text, first.term, second ? second->term : ""));
  IPopup* popup = manager->Show(kind);
  if (*text) popup->name = text;
  popup->UpdateTitle(translated(title));
  popup->UpdateMainText(translated(text));
  popup->EnableButton(0, true);
  popup->EnableButton(1, second.has_value());
  popup->UpdateButtonText(0, translated(first.term));
  if (first.action) popup->AddButtonCallback(0, first.action);
  if (second) popup->UpdateButtonText(1, translated(second->term));
  if (second && second->action) popup->AddButtonCallback(1, second->action);
  return popup;
}

IPopup* ShowPopupAnyway(PopupData kind, const char* title, const char* text, PopupButton first,
                        std::optional<PopupButton> second, PopupFor whom) {
  IPopup* popup = ShowPopup(kind, title, text, std::move(first), std::move(second));
  if (!popup) return nullptr;
  popup->comesAnyway = true;
  if (whom == PopupFor::Anybody) popup->shownTo = -1;
  return popup;
}

void WhenPopupGone(IPopup* popup, std::function<void()> run) {
  auto* manager = GetController<IPopupManager>();
  if (!manager || !dynamic_cast<Owner*>(popup)) return World::Current().Later(std::move(run));
  struct Watch : Owner {};
  auto watch = std::make_shared<Watch>();
  manager->PopupHide.Subscribe(watch.get(), [popup, run = std::move(run), watch](IPopup* gone) mutable {
    if (gone != popup) return;
    watch.reset();  // which also ends the subscription
    run();
  });
}

}  // namespace services
