#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// The name of the page beside the way back: its term "PageProfile", or for a game its own name. The lobby shows the
// logo. Where widgets leave no room for it, there is none: half a word says nothing.
class PageTitle : public Component {
 public:
  void OnStart() override {
    auto* navigator = GetController<IPageNavigator>();
    if (!navigator) return;
    navigator->PageChanged.Subscribe(this, &PageTitle::OnPageChanged);
    navigator->OverlappedPageChanged.Subscribe(this, &PageTitle::OnPageChanged);
    Localization::Instance().Changed.Subscribe(this, &PageTitle::Show);
    Show();
  }
  void OnLateFrame() override {
    const float room = Host()->Size().x;
    if (group) group->SetAlpha(room < 96 ? 0 : 1);
    if (logo) logo->SetScale(std::min(1.0f, room / (logo->Size().x + 4)));
  }

 private:
  void OnPageChanged(IPage*) { Show(); }
  void Show() {
    PageId page = NeedController<IPageNavigator>()->VisiblePageId();
    bool isLobby = page == PageId::GameSelector;
    if (logo) logo->SetActive(isLobby);
    if (!text) return;
    text->Host()->SetActive(!isLobby);
    std::string game = GameOf(page).Title();
    text->SetText(
        Localization::Instance().FindTranslation("Page" + NameOf(page)).value_or(game.empty() ? NameOf(page) : game));
  }

  Ref<CanvasGroup> group = field("group");
  Ref<Object> logo = field("logo");
  Ref<Text> text = field("text");
};

namespace {
const Component::Known<PageTitle> known;
}

}  // namespace shell
