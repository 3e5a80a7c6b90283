#include "services/popups/TextWindow.h"

#include "engine/device/Display.h"
#include "engine/scene/Template.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Stage.h"

namespace services {
namespace {
const Component::Known<TextWindow> known;
constexpr float margin = 24, least = 96;  // beyond the popup; of the window
}  // namespace

TextWindow* TextWindow::Build(Text* text, Object* popup) {
  Object* content = text->Host();
  auto* window = Template("popups/Window").Build<TextWindow>(content->Parent());
  Object* view = window->Host();
  view->SetSiblingIndex(content->SiblingIndex());
  view->SetRect(content->Rect());  // in a column that leaves widths alone
  window->text = text;
  window->popup = popup;
  content->SetParent(view);
  content->SetRect({.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0.5f, 1}, .position = {}, .size = {}});
  content->Add<ContentSizeFitter>()->SetFit(ContentSizeFitter::Fit::None, ContentSizeFitter::Fit::Preferred);
  view->Need<ScrollView>()->SetContent(content);
  return window;
}

void TextWindow::Fit() {
  if (!text || !popup) return;
  Host()->SetActive(text->Host()->IsActive());
  const Insets& unsafe = Display::Shared().safeMargins;
  float room = popup->Parent()->Size().y - Stage::Current().ToPlace({0, unsafe.top + unsafe.bottom}).y - 2 * margin;
  float others = layout::PreferredSize(popup, Axis::Vertical) - std::max(0.0f, shown);
  float whole = layout::PreferredSize(text->Host(), Axis::Vertical);
  float wanted = std::max(least, room - others);
  if (wanted < whole) {  // half a line says that there is more
    float line = whole / static_cast<float>(std::max(1, text->SetLayout().Lines()));
    wanted = (std::floor(wanted / line - 0.5f) + 0.5f) * line;
  }
  wanted = std::min(wanted, whole);
  if (std::abs(wanted - shown) < 0.5f) return;
  bool begins = shown < 0;
  shown = wanted;
  auto* element = Host()->Get<LayoutElement>();
  element->SetPreferred({-1, wanted});
  if (begins) Host()->Need<ScrollView>()->SetVerticalPosition(1);
}

}  // namespace services
