#pragma once
#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// Beside a button: a tap opens a page. With a top-panel part on the same object, the part's block says what it does.
class NavigationButton : public Component {
 public:
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;

  void AssignCallback(std::function<void()> handler) { callback = std::move(handler); }  // runs before navigating
  void AssignCheckIsClickable(std::function<bool()> predicate) { checkIsClickable = std::move(predicate); }
  void ChangeButtonInteractable(bool isInteractable);
  bool IsRefused() const;  // another page is just opening

  core::PageId PageId = field("pageId");
  bool IsOverlapped = field("isOverlaped", false);
  Param param;  // for the page that opens

 protected:
  virtual void OnClickHandler();
  void EndClick();         // the button can be tapped again
  void RunClickHandler();  // of this class, whatever a heir does first
  void OpenWithParam();    // neither the lock nor the selection matter
  virtual void OpenByBlock(bool withFeatures);
  IPageNavigator* Navigator() const;
  Ref<Button> button;

 private:
  void OnClick();
  Routine CoOnClick();
  void ReadRemoteValues();

  std::function<void()> callback;
  std::function<bool()> checkIsClickable;
  bool respectsLock = false;
  bool waits = false;  // the button is off until the click is done
};

// Opens its page with a parameter of one type, which data may set.
template <class T> class NavigationButtonWithParam : public NavigationButton {
 public:
  T param = field("param");

 protected:
  void OnClickHandler() override {
    NavigationButton::param = param;
    OpenWithParam();
  }
};
using NavigationButtonSubPageIdParam = NavigationButtonWithParam<SubPageId>;

// Leads somebody without an account elsewhere: to sign in, over the present page.
class DemoSwitch {
 public:
  void Choose(NavigationButton& button);

 private:
  PageId pageIdFailedCheck = field("pageIdFailedCheck");
  bool isOverlapFailedCheck = field("isOverlapFailedCheck", true);
  std::optional<std::pair<PageId, bool>> own;
};

class NavigationButtonWithCheckDemo : public NavigationButton {
 protected:
  void OnClickHandler() override;

 private:
  DemoSwitch demo = sameRecord();
};

class DemoNavigationButtonWithParam : public NavigationButtonSubPageIdParam {
 protected:
  void OnClickHandler() override;

 private:
  DemoSwitch demo = sameRecord();
};

}  // namespace shell
