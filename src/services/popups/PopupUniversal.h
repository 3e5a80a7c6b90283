#pragma once
#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "services/popups/PopupBase.h"
#include "services/popups/TextWindow.h"

namespace services {

// A title, a text and up to two buttons: 0 is the main one, 1 closes. A tap runs the callbacks of its button once and
// hides the popup. A tap beside it does what the button does that only closes it, or its only one; where either of two
// does something, the popup waits for the answer.
class PopupUniversal : public PopupBase {
 public:
  void Initialize(int variantId) override;
  void UpdateTitle(const std::string& text) override;
  void UpdateMainText(const std::string& text) override;  // an empty one hides the text
  void UpdateButtonText(int index, const std::string& text) override;
  void EnableButton(int index, bool enable) override;
  void MakeButtonInteractable(int index, bool interactable) override;
  using PopupBase::AddButtonCallback;
  void AddButtonCallback(int index, std::function<void()> callback) override;
  bool IsQuestion() const override { return !actions[0].empty() || !actions[1].empty(); }
  void Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;

  virtual void OnClickOk() { Click(0); }
  virtual void OnClickClose() { Click(1); }
  void OnClickOkByVoice() { OnClickOk(); }
  void Dismiss();  // goes without an answer
  // Does what a tap beside it does; a question goes without an answer. False: it stays until its button is pressed.
  bool CloseByVoice();
  bool IsNotice() const;  // there is only one button, and nothing to choose

  Text* MainTitleText() const { return title; }
  Text* MainTextContent() const { return mainTextContent; }

  Event<> Arrived;  // it has arrived
  Event<> Leaving;  // it begins to leave

 protected:
  Button* ButtonAt(int index) const { return index == 0 ? okBtb.Get() : index == 1 ? closeBtn.Get() : nullptr; }
  void Click(int index);

  Ref<Text> title = field("title");
  Ref<Text> mainTextContent = field("mainTextContent");
  Ref<Button> okBtb = field("okBtb");
  Ref<Button> closeBtn = field("closeBtn");
  Ref<Object> buttons = field("buttons");  // the row that they stand in

  void CloseOnMissClick() override;
  bool Offers(int index) const;  // a button that can be pressed

 private:
  Ref<TextWindow> window;  // round the text
  std::array<std::vector<std::function<void()>>, 2> actions;
  bool isInitialized = false;
  bool clicked = false;  // callbacks move money: a second tap while it leaves counts for nothing
};

// The older form: its main text never hides, and the dark layer fades when it goes.
class PopupStandard : public PopupUniversal {
 public:
  void UpdateMainText(const std::string& text) override;
  void Hide(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) override;
};

// Its template lays the text out from the left.
class PopupLeftAlign : public PopupUniversal {};

}  // namespace services
