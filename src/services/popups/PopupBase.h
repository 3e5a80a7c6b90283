#pragma once
#include "engine/scene/Component.h"
#include "services/popups/IPopup.h"

namespace services {

// The base of all popups. One instance is shown again and again: `Initialize` forgets everything of its last use.
class PopupBase : public Component, public IPopup {
 public:
  static constexpr float AnimTime = 0.5f;  // in which a popup comes and goes, and the manager's wait after it

  core::PopupData GetPopupData() const override { return popupData; }
  PopupPriority Priority() const override { return priority; }

  virtual void Initialize(int variantId);
  // Places are those of the popups' parent.
  virtual void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) = 0;
  virtual void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) = 0;

  // A finger beside it, once it has arrived: who taps on while it comes must not lose it.
  void TapBeside() {
    if (hasArrived) LeaveBeside();
  }

  // It does something besides telling, in the name of whom it was shown to: it goes when somebody else plays.
  virtual bool IsQuestion() const { return true; }

  virtual bool IsWheel() const { return false; }
  virtual bool IsQuizNotification() const { return false; }  // never beside a wheel

 protected:
  void InvokeClickHide() { ClickHide.Raise(this); }
  void MoveIn(Vec2 from, Vec2 to, std::function<void()> done = {});
  void MoveOut(Vec2 to);  // and switches itself off at the end

 private:
  virtual void LeaveBeside() {}
  bool hasArrived = false;
  core::PopupData popupData = field("popupData", core::PopupData::Universal);
  PopupPriority priority = field("priority", PopupPriority::Normal);
};

}  // namespace services
