#include "games/tovarrin/Tovarrin.h"

#include "engine/data/Localization.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/kit/prizes/PickScreen.h"
#include "slots/kit/respins/PrizeGroup.h"

namespace games::tovarrin {
using namespace slots;
namespace {

struct PlayTovarrinOutputParam : PrizeGroupOutput {
  PlayTovarrinOutputParam() {
    for (PrizeGroupRespin& one : Respins.Respins) std::ranges::sort(one.Turning);
  }
};

// Once a lantern shines in each cell, one of five others tells whether the grand prize is won.
class TovarrinRespins : public PrizeGroup {
 public:
  void OnOpen() override { PlayAsChosen(); }
  void OnRecover(const LineOutput&) override { PlayAsChosen(); }

 protected:
  Routine CoTotal() override;
  void OnClose() override {
    PrizeGroup::OnClose();
    lamps->Close();
  }

 private:
  void PlayAsChosen() {
    if (auto* page = GetInParents<TovarrinSlotGamePage>()) view->DataStorage()->SetInput(page->Input());
  }
  Ref<PickScreen> lamps = field("lamps");
};

// The casino has decided already: any of them shows it.
Routine TovarrinRespins::CoTotal() {
  if (Of<PlayTovarrinOutputParam>(*view->Output()).IsFull()) {
    bool isWon = round.grand > 0;
    PickScreen::Draw draw{.won = {isWon ? "games/tovarrin/lamp_won" : "games/tovarrin/lamp_lost",
                                  isWon ? services::AmountText(round.grand) : ""},
                          .message = Term(isWon ? "Tovarrin_GrandMiniGame_3" : "Tovarrin_GrandMiniGame_4"),
                          .sound = isWon ? "Supergame_Win" : "Supergame_Lose"};
    draw.comesForward = true;
    draw.motion = isWon ? "open" : "empty";
    co_await lamps->CoPlay(std::move(draw));
  }
  co_await PrizeGroup::CoTotal();
}

const Results::Known<PlayTovarrinOutputParam> result("tovarrin", "tovarrinreskin2");
const Component::Known<TovarrinRespins> respins;

}  // namespace
}  // namespace games::tovarrin
