#include "services/popups/TextWindow.h"

#include "engine/device/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Stage.h"

namespace services {
namespace {
constexpr float margin = 24, least = 96;  // beyond the popup; of the window
}

TextWindow* TextWindow::Build(Text* text, Object* popup) {
  Object *content = text->Host(), *view = Object::New("Window", content->Parent());
  view->SetSiblingIndex(content->SiblingIndex());
  view->SetRect(content->Rect());  // in a column that leaves widths alone
  auto* window = view->Add<TextWindow>();
  window->text = text;
  window->popup = popup;
  view->Add<LayoutElement>();
  view->Add<RectMask>();
  view->Add<Image>()->SetAlpha(0);  // takes the finger
  auto* scroll = view->Add<ScrollView>();
  scroll->horizontal = false;
  scroll->movement = ScrollView::Movement::Clamped;
  content->SetParent(view);
  content->SetRect({.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0.5f, 1}, .position = {}, .size = {}});
  content->Add<ContentSizeFitter>()->SetFit(ContentSizeFitter::Fit::None, ContentSizeFitter::Fit::Preferred);
  scroll->SetContent(content);
  return window;
}

void TextWindow::Fit() {
  if (!text || !popup) return;
  Host()->SetActive(text->Host()->IsActive());
  const Insets& unsafe = Display::Shared().safeMargins;
  float room = popup->Parent()->Size().y - Stage::Current().ToPlace({0, unsafe.top + unsafe.bottom}).y - 2 * margin;
  float others = layout::PreferredSize(popup, Axis::Vertical) - std::max(0.0f, shown);
  float whole = layout::PreferredSize(text->Host(), Axis::Vertical);
  float wanted = std::min(whole, std::max(least, room - others));
  if (std::abs(wanted - shown) < 0.5f) return;
  bool begins = shown < 0;
  shown = wanted;
  auto* element = Host()->Get<LayoutElement>();
  element->SetPreferred({-1, wanted});
  if (begins) Host()->Get<ScrollView>()->SetVerticalPosition(1);
}

}  // namespace services
