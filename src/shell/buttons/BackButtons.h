/*
 * Declares tap buttons that share one base, which listens to the Button on the same object and
 * calls the heir's OnClick. The sub-page buttons build on each other: one adds a carousel panel,
 * another a parameter.
 */
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

class PagesCarousel;

// The base of buttons that do one thing on a tap.
class ClickComponent : public Component {
 public:
  // A heir that overrides OnCreate has to call this one, or its OnClick never hears a tap. Without
  // a Button the component only logs an error.
  void OnCreate() override {
    if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, &ClickComponent::OnClick);
    else MQLogger::LogError(Host()->Path() + " has no button to listen to");
  }

 protected:
  virtual void OnClick() = 0;
};

class NavigationBackButton : public ClickComponent {
 protected:
  void OnClick() override;
};

class SubPageNavigationButton : public ClickComponent {
 public:
  void VoiceControlTrigger() { OnClick(); }

 protected:
  void OnClick() override;
  SubPageId subPageId = field("subPageId");
  bool isOverlap = field("isOverlap", false);
};

// Opens a sub-page that holds a carousel at one of its panels.
class SubPageNavigationButtonWithIndex : public SubPageNavigationButton {
 protected:
  void OnClick() override;

 private:
  int indexOfPage = field("indexOfPage", 0);
  // May be unset; the sub-page then opens without turning a carousel.
  Ref<PagesCarousel> paytable = field("paytable");
};

class SubPageNavigationButtonWithParam : public SubPageNavigationButton {
 public:
  // Read at the tap, so it has to be set before; until then an empty Param goes along.
  void SetParam(Param value) { param = std::move(value); }
  void SetActiveButton(bool active) { Host()->SetActive(active); }

 protected:
  void OnClick() override;

 private:
  Param param;
};

class JackpotBackButton : public ClickComponent {
 protected:
  void OnClick() override;
};

}  // namespace shell
