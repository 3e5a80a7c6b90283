// No page uses them yet.
#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "services/popups/PopupBackgroundController.h"
#include "services/popups/PopupBase.h"

namespace shell {

class StandardPopupVariant;

// A popup that exists in several designs, each a StandardPopupVariant below it. It has no texts and buttons of its
// own.
class DistributorPopup : public PopupBase {
 public:
  void OnCreate() override;
  void Initialize(int variantId) override;
  void Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;
  void Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;

  void UpdateData(const Param& data) override;

 private:
  void OnClickHide(IPopup*) { InvokeClickHide(); }
  StandardPopupVariant* Current() const;
  std::vector<Ref<StandardPopupVariant>> popupsVariant;
  int currentVariantId = 0;
};

// The usual way in and out of a design. "rectTransform": the panel that moves.
class StandardPopupVariant : public Component {
 public:
  void SetPopup(IPopup* owner) { popup = owner; }
  int StateId() const { return stateId; }
  void SetActiveVariant(bool active) { Host()->SetActive(active); }
  virtual void UpdateData(const Param&) {}
  virtual void Initialize() {}
  virtual void Show(Vec2 show, Vec2 hide, PopupBackgroundController* background);
  virtual void Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background);
  void Close() { ClickHide.Raise(popup); }

  Event<IPopup*> ClickHide;

 protected:
  Ref<IPopup> popup;

 private:
  Object* Panel() const { return rectTransform ? rectTransform.Get() : Host(); }
  Ref<Object> rectTransform = field("rectTransform");
  int stateId = field("stateId", 0);
};

}  // namespace shell
