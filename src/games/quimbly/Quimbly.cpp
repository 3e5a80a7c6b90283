#include "games/quimbly/Quimbly.h"

#include "engine/base/Lists.h"
#include "engine/device/Display.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PortraitLayout.h"
#include "engine/ui/ScaleToFit.h"
#include "slots/reels/ReelBase.h"

namespace games::quimbly {
namespace {

const Component::Known<QuimblyRules> rules;
const Results::Known<PlayQuimblyOutputParam> result("quimbly");
const Component::Known<QuimblyBulbSystem> bulbSystem;
const Component::Known<BonusGameSymbolItem> symbolItem;
const Component::Known<QuimblyBonusGame> bonusGame;
using enum SlotWinLineAnimationType;

// How a lamp blinks in a state of `QuimblyBulbSystem`: the seconds in which it lights up, goes out and stays dark, how
// much later than its neighbour it does so, and how bright it gets.
struct Blink {
  float in, out, idle, delay, light;
};
constexpr Blink blinks[] = {{0.5f, 0.8f, 1.8f, 0.16f, 0.3f},
                            {0.12f, 0.25f, 0.35f, 0.07f, 0.45f},
                            {0.08f, 0.12f, 0.05f, 0, 1},
                            {0.1f, 0.2f, 0.1f, 0.04f, 1}};

std::vector<int> Without(const std::vector<int>& all, const std::vector<int>& these) {
  std::vector<int> rest;
  for (int one : all)
    if (!Contains(these, one)) rest.push_back(one);
  return rest;
}

std::vector<LineWin> LinesOf(const std::vector<QuimblyWinningLine>& lines) {
  std::vector<LineWin> wins;
  for (const QuimblyWinningLine& line : lines) {
    LineWin& one = wins.emplace_back(Default<LineWin>());
    one.WinningSymbol = line.Symbol;
    one.Pc = one.CombinationDegree = line.Degree;
    one.Win = line.Win;
    one.WayPos = line.Cells();
  }
  return wins;
}

}  // namespace

// ---- the answer

PlayQuimblyOutputParam::PlayQuimblyOutputParam() {
  std::vector<std::vector<int>> window = field("initial_window");
  Window.clear();
  for (const auto& row : window) Window.insert(Window.end(), row.begin(), row.end());
  LineWins = LinesOf(field("initial_winning_lines"));
  CumulWin = InitialWin + SecondaryWin;
}

void QuimblyBonusGame::OnAnticipate(int reel) {
  for (const LineWin& win : View()->Output()->LineWins)
    for (int cell : win.Pc >= reel ? View()->CellsOf(win) : std::vector<int>())
      if (auto [one, row] = View()->Board().ReelAndRow(cell); one && cell % View()->Config()->reelsAmount < reel)
        one->ShowWinAnimation(row, Short);
}

// ---- the lamps

void QuimblyBulbSystem::OnCreate() {
  View()->Celebrates.Subscribe(this, [this](bool on) {
    if (on) state = State::Win;
  });
  for (int i = 0; i < bulbsAmount; ++i)
    for (float side : {-0.5f, 0.5f}) {
      Object* one = bulb.Build(Host());
      one->SetPosition({side * apart.x, (static_cast<float>(i) - static_cast<float>(bulbsAmount - 1) / 2) * apart.y});
      lights.push_back(one->NeedChild("Light")->Get<Image>());
    }
}

void QuimblyBulbSystem::OnFrame() {
  if (Time().game < nextChange) return;
  nextChange = Time().game + 1.0 / 20;
  const Blink& blink = blinks[static_cast<size_t>(state)];
  for (size_t i = 0; i < lights.size(); ++i) {
    double at =
        std::fmod(Time().game + 100 - static_cast<double>(i / 2) * blink.delay, blink.in + blink.out + blink.idle);
    lights[i]->SetAlpha(blink.light * static_cast<float>(at < blink.in               ? at / blink.in
                                                         : at < blink.in + blink.out ? 1 - (at - blink.in) / blink.out
                                                                                     : 0));
  }
}

// ---- the ring

void BonusGameSymbolItem::SetSize(Vec2 size) {
  Host()->SetRectSize(size);
  float side = std::min(1.12f * size.x, 1.5f * size.y);  // symbols have a margin of their own
  icon->Host()->SetRectSize({side, side});
}

void BonusGameSymbolItem::ChangeState(QuimblyBonusGameSymbolState value) {
  using enum QuimblyBonusGameSymbolState;
  KillTweens(group);
  KillTweens(trail);
  trail->SetAlpha(0);
  plate->SetAlpha(value == Active ? 1 : value == Highlighted ? 0.25f : 0);
  icon->SetAlpha(value == Active ? 1 : value == Highlighted ? 0.85f : 0.75f);
  FadeTo(group, value == Hidden ? 0 : 1, 0.2f);
}

void BonusGameSymbolItem::CoolDown() {
  trail->SetAlpha(0.6f);
  FadeTo(trail, 0, 0.7f);
}

void QuimblyBonusGame::OnCreate() {
  if (!around) return;
  for (int id : around->ring) {
    const SlotIcon* symbol = View()->Config()->GetIcon(id);
    symbols.push_back(item.Build<BonusGameSymbolItem>(ringRoot));
    symbols.back()->Show(symbol ? symbol->Icon : "");
  }
  Display::Shared().Changed.Subscribe(this, &QuimblyBonusGame::Arrange);
  Arrange();
  for (int i = 0; i < 2 * View()->Config()->reelsAmount; ++i) {
    Object* one = filler.Build(fillerRoot);
    one->SetPosition({(static_cast<float>(i / 2) - static_cast<float>(View()->Config()->reelsAmount - 1) / 2) * 138 +
                          (i % 2 ? 30.0f : -30.0f),
                      0});
    fillers.push_back(one->NeedChild("Icon")->Get<Image>());
  }
  Reset();
}

// The casino says which places of the ring are lit, but has other symbols there than this ring. So symbols change
// places until every lit place has one that has won, and no other place does.
void QuimblyBonusGame::OnResult(const LineOutput& output) {
  const auto& result = Of<PlayQuimblyOutputParam>(output);
  if (result.OuterGlowingPositions.empty()) return;
  std::vector<int> ring = around->ring, winners, displaced;
  if (result.WinningSymbol > 0) winners.push_back(result.WinningSymbol);
  for (const LineWin& line : result.LineWins) AddUnique(winners, line.WinningSymbol);
  const int count = static_cast<int>(ring.size()), stop = result.CursorStop % count;
  for (int i = 0; i < count && !winners.empty(); ++i) {
    bool isHit = i == stop && result.WinningSymbol > 0;
    if (!Contains(result.OuterGlowingPositions, i) || (Contains(winners, ring[i]) && !isHit)) continue;
    displaced.push_back(std::exchange(ring[i], winners.front()));
  }
  std::erase_if(displaced, [&](int symbol) { return Contains(winners, symbol); });
  for (int i = 0, next = 0; i < count && !displaced.empty(); ++i)
    if (!Contains(result.OuterGlowingPositions, i) && Contains(winners, ring[i]))
      ring[i] = displaced[static_cast<size_t>(next++) % displaced.size()];
  for (int i = 0; i < count; ++i)
    if (const SlotIcon* symbol = View()->Config()->GetIcon(ring[i])) ItemAt(i).Show(symbol->Icon);
}

void QuimblyBonusGame::Arrange() {
  const Shape& shape = !Display::Shared().IsPortrait() ? landscape
                       : PortraitLayout::IsShort()     ? portraitShort
                                                       : portrait;
  int all = static_cast<int>(symbols.size()), columns = ringColumns = shape.columns, rows = (all - 2 * columns) / 2 + 2;
  for (int i = 0, x = 0, y = 0; i < all; ++i) {
    ItemAt(i).Host()->SetPosition(shape.step * Vec2{static_cast<float>(x) - static_cast<float>(columns - 1) / 2,
                                                    static_cast<float>(rows - 1) / 2 - static_cast<float>(y)});
    ItemAt(i).SetSize(shape.step - Vec2{3, 3});
    // The ring goes right along the upper edge, down, left along the lower edge, and up.
    if (y == 0 && x < columns - 1) ++x;
    else if (x == columns - 1 && y < rows - 1) ++y;
    else if (y == rows - 1 && x > 0) --x;
    else --y;
  }
  cursor->SetRectSize(shape.step + Vec2{26, 26});
  if (auto* reels = dynamic_cast<Component*>(View()->ReelsSpinner()))
    if (auto* scale = reels->Get<ScaleToFit>()) scale->SetSize(shape.whole);
}

void QuimblyBonusGame::Reset() {
  KillTweens(glow);
  KillTweens(glow->Host());
  glow->SetAlpha(0);
  glow->Host()->SetScale(1);
  for (const auto& one : symbols) one->ChangeState(QuimblyBonusGameSymbolState::Default);
  cursor->SetActive(false);
  fillerRoot->SetActive(false);
  popup->Host()->SetActive(false);
}

void QuimblyBonusGame::Stop() {
  SpinFeature::Stop();
  isWaiting = false;
  View()->Sounds().Stop("Wheel_Rotation");
  Reset();
}

Decimal QuimblyBonusGame::WinAmount(const LineOutput& result) const {
  return Of<PlayQuimblyOutputParam>(result).SecondaryWin;
}
bool QuimblyBonusGame::IsDue(const LineOutput& result) const {
  return Of<PlayQuimblyOutputParam>(result).InitialWin > 0;
}

Routine QuimblyBonusGame::CoPlay(LineOutputPtr result) {
  Play play = Of<PlayQuimblyOutputParam>(result);
  isWaiting = false;
  View()->Music().PlayUsual();
  if (play->CursorStop <= 0) co_return View()->HideShadowAndTwins();
  View()->Dim(true);
  for (int cell : play->GlowingPositions)
    if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) reel->ShowTwin(row);
  for (int i = 0; i < std::ssize(symbols); ++i)
    ItemAt(i).ChangeState(Contains(play->OuterGlowingPositions, i) ? QuimblyBonusGameSymbolState::Active
                                                                   : QuimblyBonusGameSymbolState::Highlighted);
  co_await CoRun(play);
  if (play->SecondaryWin <= 0) {
    co_await Seconds(delayBeforeHideGame);
    Reset();
    co_return View()->HideShadowAndTwins();
  }
  View()->PlaySound("Wheel_Symbol_Win");
  glow->SetAlpha(1);
  FadeTo(glow, 0, 0.5f).SetEase(Ease::InOutQuad);
  co_await ScaleTo(glow->Host(), 2, 0.5f);
  glow->Host()->SetScale(1);
  co_await Seconds(delayBeforeHideGame);
  cursor->SetActive(false);
  for (const auto& one : symbols) one->ChangeState(QuimblyBonusGameSymbolState::Default);
  for (int cell : Without(play->GlowingPositions, play->AfterstopGlowing))
    if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) reel->HideTwin(row, true);
  bulbs->ChangeState(QuimblyBulbSystem::State::SecondStrike);
  View()->PlaySound("General_Win");
  hit->SetPicture(ItemAt(play->CursorStop).Picture());
  popup->Host()->SetActive(true);
  co_await popup->Play("show");
  popup->Host()->SetActive(false);
  co_await CoWalk(false);
  co_await CoFill(play);
  fillerRoot->SetActive(false);
  co_await CoWalk(true);
  co_await View()->CoShowWins(LinesOf(play->SecondaryWinningLines), play->SecondaryWin);
  Reset();
  View()->HideShadowAndTwins();
}

Routine QuimblyBonusGame::CoRun(Play play) {
  co_await Seconds(timeBeforeCursor);
  int shown = play->CursorInitial, heard = 0;
  auto show = [&](int step) {
    ItemAt(shown).CoolDown();
    shown = step;
    cursor->SetWorldPosition(ItemAt(step).Host()->WorldCenter());
  };
  View()->PlaySound("Wheel_Rotation_Loop");
  cursor->SetActive(true);
  cursor->SetAsLast();
  show(shown);
  for (float time = 0; time < timeBeforeSlowDown; time += Time().delta) {
    show(static_cast<int>(Lerp(static_cast<float>(play->CursorInitial), static_cast<float>(play->CursorSlowStart),
                               time / timeBeforeSlowDown)));
    co_await NextFrame();
  }
  View()->Sounds().Stop("Wheel_Rotation");
  Curve slows(Ease::OutCubic);
  for (float time = 0; time < slowDownTime; time += Time().delta) {
    int step = static_cast<int>(std::lround(Lerp(static_cast<float>(play->CursorSlowStart),
                                                 static_cast<float>(play->CursorStop), slows(time / slowDownTime))));
    if (step != shown) {
      show(step);
      View()->PlaySound("Wheel_Symbol_" + std::to_string(heard = std::min(8, heard + 1)));
    }
    co_await NextFrame();
  }
  show(play->CursorStop);
}

Routine QuimblyBonusGame::CoWalk(bool appears) {
  int count = static_cast<int>(symbols.size()), from = ringColumns / 2;
  if (!appears) View()->PlaySound("Wheel_Rotation");
  for (int step = 0; step <= count / 2; ++step) {
    for (int way : {step, -step})
      ItemAt(from + way + count)
          .ChangeState(appears ? QuimblyBonusGameSymbolState::Default : QuimblyBonusGameSymbolState::Hidden);
    co_await Seconds(delayBetweenDisappearingIcons);
  }
  View()->Sounds().Stop("Wheel_Rotation");
}

Routine QuimblyBonusGame::CoFill(Play play) {
  const SlotIcon* symbol = View()->Config()->GetIcon(play->WinningSymbol);
  fillerRoot->SetActive(true);
  for (const auto& one : fillers) one->SetAlpha(0);
  for (int group = 0; group < std::min(play->Containers, View()->Config()->reelsAmount); ++group) {
    View()->PlaySound("Reel_Effect");
    View()->ReelsSpinner()->ReelAt(group)->ShowReelAnticipationAnimation();
    for (int cell : play->AfterstopGlowing)  // the winning symbols of this reel move
      if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel && cell % View()->Config()->reelsAmount == group)
        reel->ShowTwinAnimation(row, Short);
    for (int i : {2 * group, 2 * group + 1}) {
      Ref one = fillers[i];
      one->SetPictureName(symbol ? symbol->Icon : "");
      one->Host()->SetPosition({0, 0});
      one->Host()->SetScale(0.3f);
      FadeTo(one, 1, 0.2f);
      ScaleTo(one->Host(), 1, fillerAnimationTime).SetEase(Ease::OutBack);
    }
    co_await Seconds(fillerAnimationTime);
    View()->ReelsSpinner()->ReelAt(group)->HideReelAnticipationAnimation();
  }
  for (int cell : Without(play->SecondaryGlowing, play->AfterstopGlowing))
    if (auto [reel, row] = View()->Board().ReelAndRow(cell); reel) reel->FadeThroughShadow(row);
  symbolsFinishedFlight = 0;
  int count = static_cast<int>(play->Additions.size());
  for (int i = 0; i < count; ++i) {  // the last two keep the player waiting
    float pause =
        i > count - 3 ? waitCenterDelayMultiplier * static_cast<float>(i - count + 3) : waitCenterDelayDefault;
    CoFly(play->Additions[i].From, play->Additions[i].To, play->WinningSymbol, play->FastAdditions, pause);
    co_await Seconds(play->FastAdditions ? 0.15f : pause + delayBetweenFlyingSymbols);
  }
  while (symbolsFinishedFlight < count) co_await NextFrame();
  std::vector<int> window = play->Window;
  for (const FromTo& one : play->Additions)
    if (one.To >= 0 && one.To < std::ssize(window)) window[one.To] = play->WinningSymbol;
  View()->Board().ShowWindow(window, {});
}

Routine QuimblyBonusGame::CoFly(int from, int cell, int symbol, bool isFast, float pause) {
  auto [reel, row] = View()->Board().ReelAndRow(cell);
  if (reel && reel->GetSymbolOnReel(row) && from >= 0 && from < std::ssize(fillers)) {
    Ref icon = fillers[from];
    auto* sparks = icon->NeedBelow<Particles>();
    icon->Host()->Parent()->SetAsLast();
    sparks->Play();
    float whole = reel->GetSymbolOnReel(row)->Host()->Size().y / icon->Host()->Size().y;
    View()->PlaySound(isFast ? "Move_From_Center" : "Move_To_Center");
    if (!isFast) {
      ScaleTo(icon->Host(), 1.2f * whole, 0.35f).SetEase(Ease::OutCubic);
      co_await MoveWorldTo(icon->Host(), fillerRoot->Parent()->WorldCenter(), 0.35f).SetEase(Ease::OutCubic);
      co_await Seconds(pause);
      View()->PlaySound("Move_From_Center");
    }
    ScaleTo(icon->Host(), whole, 0.3f).SetEase(Ease::InQuad);
    SymbolContainer* place = reel->GetSymbolOnReel(row);
    co_await MoveWorldTo(icon->Host(), place->Host()->WorldCenter(), 0.3f).SetEase(Ease::InQuad);
    icon->SetAlpha(0);
    sparks->Stop();
    reel->UpdateSymbolData(row, symbol);
    reel->ShowWinAnimationWithTwin(row, Short, true);
    View()->PlaySound("Wheel_Symbol_Win");
  }
  ++symbolsFinishedFlight;
}

}  // namespace games::quimbly
