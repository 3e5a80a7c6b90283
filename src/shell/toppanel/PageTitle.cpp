#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// The name of the page beside the way back: its term "PageProfile", or for a game its own name. The lobby shows the
// logo.
class PageTitle : public Component {
 public:
  void OnStart() override {
    auto* navigator = GetController<IPageNavigator>();
    if (!navigator) return;
    navigator->PageChanged.Subscribe(this, [this](IPage* page) { Show(page->PageIdentifier()); });
    navigator->OnOverlappedPageChange.Subscribe(this, [this, navigator = Ref(navigator)](IPage* top) {
      if (top || navigator) Show(top ? top->PageIdentifier() : navigator->CurrentPageId());
    });
    Localization::Instance().Changed.Subscribe(this, [this] { Show(shown); });
    Show(navigator->CurrentPageId());
  }

 private:
  void Show(PageId page) {
    shown = page;
    bool isLobby = page == PageId::GameSelector;
    if (logo) logo->SetActive(isLobby);
    if (!text) return;
    text->Host()->SetActive(!isLobby);
    text->SetText(Localization::Instance().FindTranslation("Page" + NameOf(page)).value_or(NameOf(page)));
  }

  Ref<Object> logo = field("logo");
  Ref<Text> text = field("text");
  PageId shown = PageId::None;
};

namespace {
const Component::Known<PageTitle> known("PageTitle");
}

}  // namespace shell
