/*
 * Plays the opening of a box from the burst to the taking of prizes. Activate starts the routine
 * CoOpen, which deals the prizes in rounds onto a fixed set of cards and waits in each round until
 * all dealt cards are turned. After the last round it fans them out and shows the button that
 * leads to FinishLootBox. dealt says how many cards are in play and bounds every walk over them;
 * visit tells a late answer that the page has been left or filled anew.
 */
#include "features/lootboxes/OpenLootBoxPage.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UIExtensions.h"
#include "features/lootboxes/LootBoxCardManager.h"
#include "services/audio/AudioManager.h"
#include "services/popups/ShowPopup.h"

namespace features::lootboxes {
namespace {

const Component::Known<OpenLootBoxPage> known;
constexpr Vec2 cell = {216, 308};  // of a card, with the air around it

void ShowButton(Button* button, bool on) {
  button->Host()->SetActive(on);
  button->SetInteractable(on);
}

}  // namespace

void OpenLootBoxPage::OnStart() {
  // The cards are built once and used again in each round; their number is the largest round.
  for (int i = 0; i < amount; ++i) cards.push_back(card.Build<CardSurprise>(table));
  openAll->Clicked.Subscribe(this, &OpenLootBoxPage::OpenAllCard);
  take->Clicked.Subscribe(this, &OpenLootBoxPage::FinishLootBox);
  Display::Shared().Changed.Subscribe(this, &OpenLootBoxPage::Arrange);
  Clear();
}

// Can come twice for one box: without prizes it shows the closed box, and with them it starts the
// opening. Without data of the right type the box is hidden and nothing else is touched.
void OpenLootBoxPage::Activate(const Param& param) {
  DefaultPage::Activate(param);
  auto* data = param.Get<LootBoxAnswerType>();
  box->Host()->SetActive(data);
  if (!data) return;
  Clear();
  ++visit;
  currentType = data->type;
  box->SetTypeLootBox(currentType);
  if (data->lootBoxAnswer) opening = CoOpen(data->lootBoxAnswer->output);
}

void OpenLootBoxPage::Deactivate() {
  DefaultPage::Deactivate();
  Clear();
  ++visit;
}

void OpenLootBoxPage::Clear() {
  // The routine is stopped first, or it would go on dealing onto cards that are being hidden.
  opening.Stop();
  dealt = 0;
  for (const auto& one : cards) one->Hide();
  ShowButton(openAll, false);
  ShowButton(take, false);
  engine::SetActive(note.Get(), false);
  engine::SetActive(nothing.Get(), false);
}

Routine OpenLootBoxPage::CoOpen(std::vector<OutputLootBoxAnswer> prizes) {
  PlaySound(currentType == BonusBalanceType::SUPER_MYSTERY_BOX ? "lootBox_openSuperMystery" : "lootBox_openMysteryBox");
  co_await box->Open();
  for (size_t next = 0; next < prizes.size();) {
    for (const auto& one : cards) one->Hide();
    // A full round, or what is left: 12 prizes on 5 cards are dealt as 5, 5 and 2. Without prizes
    // the loop is skipped.
    dealt = static_cast<int>(std::min(cards.size(), prizes.size() - next));
    bool isMaterial = false;
    for (int i = dealt - 1; i >= 0; --i) {  // the first lies on top
      CardSurprise& one = *cards[i];
      const ThingType& prize = prizes[next + static_cast<size_t>(i)].prizeType;
      one.SetCard(prize);
      one.Host()->SetAsLast();
      one.Host()->SetPosition({0, 0});
      one.Host()->SetRotation(0);
      one.Host()->SetScale(0.3f);
      isMaterial |= prize.material;
    }
    next += static_cast<size_t>(dealt);
    // The note stands for the round and not for the box: one material prize among the dealt cards
    // is enough.
    engine::SetActive(note.Get(), isMaterial);
    for (int i = 0; i < dealt; ++i) {
      Object* one = cards[i]->Host();
      MoveTo(one, PlaceOf(i, dealt), durationFly).SetEase(Ease::OutCubic);
      ScaleTo(one, Grid(dealt).scale, durationFly).SetEase(Ease::OutBack);
      PlaySound("lootBox_flyCard");
      co_await Seconds(delay);
    }
    ShowButton(openAll, true);
    co_await Until([this] { return IsEveryCardOpen(); });
    ShowButton(openAll, false);
    // next already points behind this round, so the pause comes only when another follows and
    // would cover the cards just turned.
    if (next < prizes.size()) co_await Seconds(1.5);
  }
  PlaySound("lootBox_finishOpenCard");
  engine::SetActive(nothing.Get(), prizes.empty());
  co_await Seconds(0.5);
  FanOut();
  // Shown also for a box without prizes, since that one has to be finished too.
  ShowButton(take, true);
}

// ---- the cards

LargestCells OpenLootBoxPage::Grid(int count) const {
  // Height kept free of cards, so that they don't lie under the buttons.
  constexpr float buttons = 260;
  return {static_cast<size_t>(count),
          Host()->Size() - Vec2{0, buttons},
          cell,
          {},
          Display::Shared().IsPortrait() ? 1.5f : 1};
}

// Centres each row by the cards it really has. With 5 cards in 3 columns, index 3 is the first of
// two in row 1: x is (0 - 0.5) * 216 = -108 before scaling, and index 4 lies at 108.
Vec2 OpenLootBoxPage::PlaceOf(int index, int count) const {
  LargestCells grid = Grid(count);
  int columns = static_cast<int>(grid.columns), row = index / columns;
  int inRow = std::min(columns, count - row * columns);
  return Vec2{(static_cast<float>(index % columns) - static_cast<float>(inRow - 1) / 2) * cell.x,
              ((grid.rows - 1) / 2 - static_cast<float>(row)) * cell.y} *
         grid.scale;
}

void OpenLootBoxPage::Arrange() {
  for (int i = 0; i < dealt; ++i) {
    Object* one = cards[i]->Host();
    // A card still flying would be pulled on to its old place after being put in the new one.
    KillTweens(one);
    one->SetPosition(PlaceOf(i, dealt));
    one->SetRotation(0);
    one->SetScale(Grid(dealt).scale);
  }
}

bool OpenLootBoxPage::IsEveryCardOpen() const {
  // Cards beyond dealt are hidden and may never be turned, so counting them would hold up the
  // routine for good.
  return std::all_of(cards.begin(), cards.begin() + dealt, [](const auto& one) { return one->IsOpen(); });
}

void OpenLootBoxPage::OpenAllCard() {
  for (int i = 0; i < dealt; ++i) cards[i]->OpenCard(true);
  PlaySound("lootBox_RotateCard");
  Analytic::Send({"mq_surprise_open_all_card"});
}

// On the arc of a large circle below; there is no room for it upright.
void OpenLootBoxPage::FanOut() {
  if (Display::Shared().IsPortrait()) return;
  for (int i = 0; i < dealt; ++i) {
    Object* one = cards[i]->Host();
    // Angles lie evenly around 0: 5 cards with a step of 10 get -20, -10, 0, 10 and 20 degrees.
    float angle = step * (static_cast<float>(i) - static_cast<float>(dealt - 1) / 2),
          turn = angle * std::numbers::pi_v<float> / 180;
    // The middle card ends at (0, 40). With a radius of 1300, one at 20 degrees ends near (445,
    // -38), so the outer cards hang lower.
    MoveTo(one, {radius * std::sin(turn), radius * std::cos(turn) - radius + 40}, 1).SetEase(Ease::OutCubic);
    RotateTo(one, -angle, 1).SetEase(Ease::OutCubic);
    ScaleTo(one, 0.9f, 1).SetEase(Ease::OutCubic);
  }
}

// ---- the end

void OpenLootBoxPage::FinishLootBox() {
  auto* manager = GetController<LootBoxCardManager>();
  if (!manager) return;
  take->SetInteractable(false);
  Analytic::Send({"mq_surprise_finish_open_box", {{"type_box", currentType}}});
  // WhileAlive covers a page that is gone; the copy of visit covers one that lives on but was left
  // or shows another box by now.
  manager->FinishLootBox(
      currentType, WhileAlive(this, [this, own = visit](bool isFinished) {
        if (own != visit) return;  // the page was left
        // Awake again after a failure as well, so he can try once more.
        take->SetInteractable(true);
        if (!isFinished)
          return void(services::ShowPopup(PopupData::Universal, "Error", "LootBox_NotFinished", {"Close"}));
        auto* navigator = GetController<IPageNavigator>();
        // Goes back only if this page is the one in view, or the step back would leave some other
        // page.
        if (navigator && navigator->VisiblePageId() == PageId::OpenSurprise) navigator->ReturnPreviousPage();
      }));
}

}  // namespace features::lootboxes
