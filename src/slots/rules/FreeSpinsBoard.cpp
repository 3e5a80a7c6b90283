#include "engine/device/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "slots/config/SlotLook.h"
#include "slots/rules/FreeSpinTable.h"

namespace slots {
namespace {

// On a row of a page of the rules: shows the board with which the game's free spins begin, and what is special about
// them. In portrait it is above the other rows, in landscape beside them.
class FreeSpinsBoard : public Component {
 public:
  void OnCreate() override {
    if (!game || game->Spins().empty()) return Host()->SetActive(false);
    landscape = Host()->Rect();
    std::string own = "games/" + game->id + "/free_spins";
    bool hasOwn = Picture::Exists(own);
    if (hasOwn) Need<Image>()->SetPictureName(own);
    Need<Image>()->SetEnabled(hasOwn);
    for (const Ref<Image>& part : usual) part->SetEnabled(!hasOwn);
    const auto& boards = SlotLook::Of(game->id).popupTerms;
    if (auto says = boards.find("FsStart"); says != boards.end()) told->SetTerm(says->second);
    Display::Shared().Changed.Subscribe(this, &FreeSpinsBoard::Arrange);
  }
  void OnEnable() override { Arrange(); }

 private:
  void Arrange() {
    if (!Host()->IsActive()) return;
    bool stands = Display::Shared().IsPortrait();
    if (stands) Host()->SetScale(1);
    else Host()->SetRect(landscape);
    Need<LayoutElement>()->SetIgnore(!stands);
    auto* column = Host()->Parent()->Need<LayoutGroup>();
    Insets padding = column->GetPadding();
    padding.left = stands ? 0 : beside;
    column->SetPadding(padding);
  }

  static constexpr float beside = 420;  // how much room the other rows leave for the board in landscape
  Asset<ScatterGame> game = field("game");
  std::vector<Ref<Image>> usual = field("usual");  // shown if the game has no picture of its own board
  Ref<Text> told = field("told");
  RectTransform landscape;
};
const Component::Known<FreeSpinsBoard> known;

}  // namespace
}  // namespace slots
