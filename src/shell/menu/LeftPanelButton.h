#pragma once
#include <optional>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "shell/pages/IPage.h"

namespace shell {

NAMED_ENUM(LeftPanelButtonType, AddMoney = 0, Support = 1, Organization = 2, Profile = 3, WithdrawMoney = 4, Logout = 5,
           Sound = 6, PromoAndReferral = 200, Bonuses = 222, Settings = 300, ApplicationExit = 350, Achievements = 400,
           Inbox = 500)

// The type of a row that names only its page.
LeftPanelButtonType TypeOf(core::PageId page);

// One row of the menu. It lights up while its page is shown. A player without an account doesn't see it, unless it is
// "forEverybody"; it may lead to another page then ("demoUserPageid"). One that is "forGuests" goes once he signs in.
class LeftPanelButton : public Component, public IPointerEnter, public IPointerExit {
 public:
  LeftPanelButtonType ButtonType() const { return buttonType; }
  core::PageId PageId() const { return pageid; }
  core::PageId DemoUserPageid() const { return demoUserPageid; }
  bool IsFor(bool isGuest) const { return isForEverybody || isForGuests == isGuest; }

  void SetActiveStatus(bool active);    // shows or hides the row by its own rule
  void EnableButton() { Force(true); }  // shows the row, as the casino allows it
  void DisableButton() { Force(false); }

  Event<LeftPanelButton*> Click;

  void OnCreate() override;
  void OnStart() override;
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;

 private:
  void OnClick() { Click.Raise(this); }
  void OnPageChanged(IPage* page);
  void Force(bool allowed);
  void ShowRow();
  void Hover(bool on);

  core::PageId pageid = field("pageid");
  core::PageId demoUserPageid = field("demoUserPageid", pageid);
  std::optional<LeftPanelButtonType> ownType = maybe("buttonType");
  LeftPanelButtonType buttonType = ownType ? *ownType : TypeOf(pageid);
  bool isForEverybody = field("forEverybody"), isForGuests = field("forGuests");
  Ref<Button> button = field("button");
  Ref<Object> setActiveObj = field("setActiveObj");            // visible if its rule allows it
  Ref<Object> forceSetActiveObj = field("forceSetActiveObj");  // the whole row; visible if the casino allows it
  Ref<Text> caption = field("caption");
  Ref<TweenAnimation> animation = field("animation");  // its set "hover"
  ColorBlock colors = Default<ColorBlock>();
  bool isActive = false, isAllowed = true, isSelect = false;
};

}  // namespace shell
