#include "services/popups/PopupUniversal.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/ui/LayoutGroup.h"
#include "services/popups/PopupBackgroundController.h"

namespace services {
namespace {
const Component::Known<PopupUniversal> universal;
const Component::Known<PopupStandard> standart;
const Component::Known<PopupLeftAlign> leftAlign;

Text* Caption(Button* button) { return button ? button->GetBelow<Text>(Inactive::Include) : nullptr; }
}  // namespace

void PopupUniversal::Initialize(int variantId) {
  PopupBase::Initialize(variantId);
  if (!std::exchange(isInitialized, true)) {
    if (Text* close = Caption(closeBtn)) close->SetTerm("Cancel");
    bool isColumn = mainTextContent && mainTextContent->Host()->Parent() == Host() && Get<VerticalLayoutGroup>();
    if (isColumn) window = TextWindow::Build(mainTextContent, Host());
    if (buttons) buttons->SetAsLast();  // below whatever a popup that grows from this one adds
    if (okBtb) okBtb->Clicked.Subscribe(this, &PopupUniversal::OnClickOk);
    if (closeBtn) closeBtn->Clicked.Subscribe(this, &PopupUniversal::OnClickClose);
  }
  for (auto& list : actions) list.clear();
  for (int index : {0, 1}) MakeButtonInteractable(index, true);
  clicked = false;
}

void PopupUniversal::UpdateTitle(const std::string& text) {
  constexpr size_t longest = 120;  // more would push the buttons off the screen
  if (title) title->SetText(TextLength(text) > longest ? Trim(Substring(text, 0, longest)) + "…" : text);
}

void PopupUniversal::UpdateMainText(const std::string& text) {
  if (!mainTextContent) return;
  (window ? window->Host() : mainTextContent->Host())->SetActive(!text.empty());
  if (!text.empty()) mainTextContent->SetText(text);
}

void PopupUniversal::UpdateButtonText(int index, const std::string& text) {
  if (Text* caption = Caption(ButtonAt(index))) caption->SetText(text);
}

void PopupUniversal::EnableButton(int index, bool enable) {
  if (Button* button = ButtonAt(index)) button->Host()->SetActive(enable);
}

void PopupUniversal::MakeButtonInteractable(int index, bool interactable) {
  if (Button* button = ButtonAt(index)) button->SetInteractable(interactable);
}

void PopupUniversal::AddButtonCallback(int index, std::function<void()> callback) {
  if (callback && index >= 0 && index < 2) actions[index].push_back(std::move(callback));
}

void PopupUniversal::Click(int index) {
  if (std::exchange(clicked, true)) return;
  MQLogger::Log("Popup answered by button " + std::to_string(index));
  auto callbacks = actions[index];
  for (const auto& callback : callbacks) Guarded("button of a popup", callback);
  InvokeClickHide();
}

void PopupUniversal::Dismiss() {
  if (!std::exchange(clicked, true)) InvokeClickHide();
}

bool PopupUniversal::CloseByVoice() {
  MissClick();
  if (!clicked && Offers(1)) Dismiss();
  return clicked;
}

bool PopupUniversal::Offers(int index) const {
  Button* button = ButtonAt(index);
  return button && button->Host()->IsActive() && button->IsInteractable();
}

bool PopupUniversal::IsNotice() const { return Offers(0) != Offers(1) && Host()->GetAllBelow<Button>().size() == 1; }

void PopupUniversal::CloseOnMissClick() {
  bool hasOk = Offers(0), hasClose = Offers(1);
  if (hasClose && (!hasOk || actions[1].empty())) OnClickClose();
  else if (hasOk && (!hasClose || actions[0].empty())) OnClickOk();
}

void PopupUniversal::Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  if (background) background->Darkened();
  MoveIn(hidePosition, showPosition, [this] { Arrived.Raise(); });
}

void PopupUniversal::Hide(Vec2, Vec2 hidePosition, PopupBackgroundController* background) {
  Leaving.Raise();
  if (background) background->Undarkened(true);
  MoveOut(hidePosition);
}

void PopupStandard::UpdateMainText(const std::string& text) {
  if (mainTextContent) mainTextContent->SetText(text);
}

void PopupStandard::Hide(Vec2, Vec2 hidePosition, PopupBackgroundController* background) {
  if (background) background->Undarkened(false);
  MoveOut(hidePosition);
}

}  // namespace services
