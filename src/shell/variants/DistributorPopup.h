#pragma once
#include "services/popups/PopupBackgroundController.h"
#include "services/popups/PopupBase.h"

namespace shell {

// One design of a popup.
class IPopupVariant {
 public:
  virtual ~IPopupVariant() = default;
  virtual void SetPopup(IPopup* popup) = 0;
  virtual int StateId() const = 0;
  virtual void SetActiveVariant(bool active) = 0;
  virtual void UpdateData(const Param& data) = 0;
  virtual void Initialize() = 0;
  virtual void Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) = 0;
  virtual void Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background) = 0;

  Event<IPopup*> ClickHide;
};

// A popup that exists in several designs, each an IPopupVariant below it. It has no texts and buttons of its own.
class DistributorPopup : public PopupBase {
 public:
  void OnCreate() override;
  void Initialize(int variantId) override;
  void Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;
  void Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;

  void UpdateData(const Param& data) override;

 private:
  void OnClickHide(IPopup*) { InvokeClickHide(); }
  IPopupVariant* Current() const;
  std::vector<Ref<IPopupVariant>> popupsVariant;
  int currentVariantId = 0;
};

// The usual way in and out of a design. Data: "rectTransform" (the panel that moves), "stateId".
class StandartPopupVariant : public Component, public IPopupVariant {
 public:
  void SetPopup(IPopup* owner) override { popup = owner; }
  int StateId() const override { return stateId; }
  void SetActiveVariant(bool active) override { Host()->SetActive(active); }
  void UpdateData(const Param&) override {}
  void Initialize() override {}
  void Show(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;
  void Hide(Vec2 show, Vec2 hide, PopupBackgroundController* background) override;
  void Close() { ClickHide.Raise(popup); }

 protected:
  Ref<IPopup> popup;

 private:
  Object* Panel() const { return rectTransform ? rectTransform.Get() : Host(); }
  Ref<Object> rectTransform = field("rectTransform");
  int stateId = field("stateId", 0);
};

}  // namespace shell
