#include "games/yssavel/Yssavel.h"

#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/ui/Upright.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/prizes/PrizeBanner.h"

namespace games::yssavel {
namespace {
const Component::Known<YssavelSlotView> view;
const Component::Known<YssavelRules> rules;
const Results::Known<PlayYssavelOutputParam> result("yssavel");
const Component::Known<YssavelRespinView> panel;
const Component::Known<YssavelMultiplierController> jar;
const Component::Known<YssavelCell> cell;
const Component::Known<YssavelBoard> board;
const Component::Known<YssavelRespinGame> respins;
const Component::Known<YssavelButtonController> buttons;
using enum SlotWinLineAnimationType;

constexpr int wild = 0, lunchBox = 10, firstHigh = 1, lastHigh = 5;

// "prize|perk0|perk2" -> 0, 2
std::vector<int> PerksOf(const std::string& text) {
  std::vector<int> found;
  for (const std::string& part : Split(text, "|"))
    if (part.size() == 5 && part.starts_with("perk") && part[4] >= '0' && part[4] < '0' + perks)
      found.push_back(part[4] - '0');
  return found;
}

int LolliesOf(const std::string& text) { return text.empty() ? 0 : text.ends_with("single") ? 1 : 2; }

}  // namespace

// ---- the answer

Upgrade YssavelRespins::RaisedRows() const {
  Upgrade upgrade;
  for (size_t board = 0; board < WindowmiscUpgradeLines.size(); ++board) {
    std::vector<int> lines = At(LinesUpgrade, board);
    for (int row = 0; row < rows; ++row) {
      if (SuperLinesUpgrade ? !At(*SuperLinesUpgrade, board) : lines.empty() || lines.front() != row) continue;
      upgrade.aims.push_back({static_cast<int>(board), row * reels + reels / 2});
      for (int cell = row * reels; cell < (row + 1) * reels; ++cell) {
        Spot spot{static_cast<int>(board), cell};
        upgrade.lit.push_back(spot);
        std::string extra = At(At(UpgradeLinesValues, board), cell), value = At(WindowmiscUpgradeLines[board], cell);
        if (!extra.empty() && !value.empty()) upgrade.raised.push_back({spot, extra, value});
      }
    }
  }
  return upgrade;
}

// Two stickers light the neighbours of a chosen place, too.
Upgrade YssavelRespins::RaisedPlaces() const {
  Upgrade upgrade;
  for (size_t board = 0; board < WindowmiscUpgradePositions.size(); ++board) {
    std::vector<int> chosen = At(UpgradeSymbolId, board), places = chosen;
    AddRangeUnique(places, At(SuperUpgradeSymbolId, board));
    for (int cell : places) {
      if (cell < 0 || cell >= cells) continue;
      Spot spot{static_cast<int>(board), cell};
      AddUnique(upgrade.lit, spot);
      if (Contains(chosen, cell)) {
        upgrade.aims.push_back(spot);
        for (int next = 0; IsSuperSymbols && next < cells; ++next)
          if (std::abs(next % reels - cell % reels) + std::abs(next / reels - cell / reels) == 1)
            AddUnique(upgrade.lit, {spot.board, next});
      }
      size_t at = static_cast<size_t>(cell);
      std::string extra = IsSuperSymbols ? At(At(SuperUpgradeValues, board), at) : At(UpgradeValues, board),
                  value = At(WindowmiscUpgradePositions[board], at);
      if (!value.empty()) upgrade.raised.push_back({spot, extra, value});
    }
  }
  return upgrade;
}

PlayYssavelOutputParam::PlayYssavelOutputParam() {
  Special.reset();
  WindowCr = Trim(Features) == "regular_wild_feature" ? "regular_wild_feature" : "forced_respin_feature";
  if (!RespinSpecial || RespinSpecial->RespinWin <= 0) Respins.clear();
  FsLeft = 0;  // its bonus are the respins
  for (LineWin& one : LineWins) one.Times = MultiplierConfig > 0 ? std::max(1, WildMultiplier) : 1;
}

int PlayYssavelOutputParam::Perk(int number) const {
  return std::clamp(static_cast<int>(ParseWhole(At(Split(PerkConfig, "|"), number)).value_or(0)), 0, 2);
}

std::vector<int> PlayYssavelOutputParam::Begins() const {
  const std::vector<int> left = Respins.empty() ? std::vector<int>() : Respins.front().RespinsLeft;
  const int usual = left.empty() ? std::max(1, RespinSpecial->RespinWin) : left.front();
  std::vector<int> all(static_cast<size_t>(Boards()), usual);
  std::copy_n(left.begin(), std::min(left.size(), all.size()), all.begin());
  return all;
}

LineOutputPtr YssavelSlotView::ReadOutput(const Json& output) const {
  constexpr int price = 50;  // of a bought bonus, in bets
  const auto& response = dataStorage->PlayResponse();
  const bool isBought = !dataStorage->IsOwnPlay() && SlotDataStorage::ToIntOrDefault(response->Input) > 1;
  if (!isBought || !output["base_bet"].IsNull()) return LineSlotView::ReadOutput(output);
  return LineSlotView::ReadOutput(Json(output).Set("base_bet", response->BetAmount.DividedBy(price, 4)));
}

// ---- the panel of perks

void YssavelRespinView::Reset() {
  taken = {};
  for (Image* one : slots) one->SetPictureName(off);
  for (Object* one : icons) KillTweens(one), one->SetScale(1);
}

Vec2 YssavelRespinView::PlaceOf(int perk, int slot) const {
  return slots.at(static_cast<size_t>(2 * perk + std::min(slot, 1)))->Host()->WorldCenter();
}

void YssavelRespinView::Light(int perk, int slot) {
  Image* one = slots.at(static_cast<size_t>(2 * perk + std::min(slot, 1)));
  one->SetPictureName(on);
  PunchScale(one->Host(), {0.5f, 0.5f}, 0.4f, 3);
}

void YssavelRespinView::SetPerks(const PlayYssavelOutputParam& result) {
  Reset();
  for (int perk = 0; perk < perks; ++perk)
    for (int slot = 0; slot < result.Perk(perk); ++slot)
      slots.at(static_cast<size_t>(2 * perk + slot))->SetPictureName(on);
}

void YssavelRespinView::OnReelStop(int index) {
  if (index == 0) Reset();
  LineOutputPtr result = View()->Output();
  if (!result || Of<PlayYssavelOutputParam>(*result).Respins.empty()) return;
  for (int cell = index; cell < std::min(cells, static_cast<int>(result->Window.size())); cell += reels)
    if (auto [reel, row] = View()->ReelAndRow(cell); reel && result->Window[cell] == lunchBox)
      for (int perk : PerksOf(At(result->WindowMisc, cell)))
        CoSticker(perk, reel->GetTwinSymbol(row)->Host()->WorldCenter());
}

Routine YssavelRespinView::CoSticker(int perk, Vec2 from) {
  int slot = taken[perk]++;
  Fly(sticker, sky, from, PlaceOf(perk, slot), trailDuration, 80, 0.5f);
  View()->PlaySound("Fly");
  co_await Seconds(trailDuration);
  Light(perk, slot);
}

void YssavelRespinView::Blink(int perk) {
  ScaleTo(icons.at(static_cast<size_t>(perk)), 1.3f, 0.17f).SetEase(Ease::InOutSine).SetLoops(6, Loops::Yoyo);
}

// ---- the reels

// The stickers of a symbol are one picture: "perk0_perk2".
std::vector<std::string> YssavelRules::Texts(const LineOutput& output, std::vector<std::string>) const {
  std::vector<std::string> texts;
  for (size_t cell = 0; cell < output.Window.size(); ++cell) {
    std::string text = At(output.WindowMisc, cell);
    size_t bar = text.find("|");
    if (output.Window[cell] == wild)
      text = text.empty() ? Prizes::none : LolliesOf(text) == 1 ? "multiplier|single" : "multiplier|double";
    else if (output.Window[cell] == lunchBox && bar != text.npos && bar + 1 < text.size())
      text = "prize|" + Replace(text.substr(bar + 1), "|", "_");
    else text = Prizes::none;
    texts.push_back(std::move(text));
  }
  return texts;
}

// ---- the jar and its wheel

void YssavelMultiplierController::Fill(int stickers) {
  collected = std::clamp(stickers, 0, static_cast<int>(lollies.size()));
  for (size_t i = 0; i < lollies.size(); ++i) lollies[i]->SetEnabled(static_cast<int>(i) < collected);
}

void YssavelMultiplierController::Show(int config) {
  std::vector<std::string> texts;
  for (int value : At(game->multipliers,
                      static_cast<size_t>(std::clamp(config, 0, static_cast<int>(game->multipliers.size()) - 1))))
    texts.push_back(value > 0 ? "x" + std::to_string(value) : "");
  wheel->SetTexts(texts);
}

Routine YssavelMultiplierController::CoPlay(LineOutputPtr given) {
  auto result = Of<PlayYssavelOutputParam>(given);
  if (result->MultiplierConfig < 1) co_return;
  int count = 0;
  for (int cell = 0; cell < std::min(cells, static_cast<int>(result->Window.size())); ++cell) {
    int here = result->Window[cell] == wild ? LolliesOf(At(result->WindowMisc, cell)) : 0;
    auto [reel, row] = View()->ReelAndRow(cell);
    for (int i = 0; reel && i < here; ++i, ++count)
      Fly(lolly, sky, reel->GetTwinSymbol(row)->Host()->WorldCenter(), jar->WorldCenter() + Vec2{0, 40}, trailDuration,
          90.0f + 30.0f * static_cast<float>(i), 0.6f);
  }
  View()->PlaySound("Fly");
  co_await Seconds(trailDuration);
  for (int i = 0; i < count; ++i) {
    View()->PlaySound("Jar_{0}", true, std::min(collected, 4));
    Fill(collected + 1);
    ShakePosition(jar, 0.2f, {2, 2});
    co_await Seconds(0.12);
  }
  co_await Seconds(0.6);
  if (result->WildMultiplier <= 1) co_return;
  co_await Seconds(0.6);
  View()->PlaySound("Shake_jar");
  ShakePosition(jar, 1.4f, {6, 6}, 20);
  co_await Seconds(1.4);
  Show(0);
  View()->PlaySound("Wheel_scale");
  screen->SetAlpha(1);
  screen->Host()->SetScale(0);
  co_await ScaleTo(screen->Host(), wheelScale, 0.6f).SetEase(Ease::OutBack);
  int last = std::min(result->MultiplierConfig, static_cast<int>(game->multipliers.size()) - 1);
  for (int config = 1; config <= std::min(count, last); ++config) {
    Fill(collected - 1);
    co_await Seconds(1);
    Show(config);
    View()->PlaySound("Wheel_scale");
    PunchScale(wheel->Host(), {0.08f, 0.08f}, 0.4f, 2);
    co_await Seconds(1);
  }
  Show(last);
  co_await Seconds(0.3);
  const std::vector<int>& values = game->multipliers[last];
  auto sector = std::ranges::find(values, result->WildMultiplier);
  if (sector != values.end()) {
    View()->PlaySound("Wheel_spin");
    co_await wheel->CoTurn(static_cast<int>(sector - values.begin()));
    View()->Sounds().Stop("Wheel_spin");
  } else {
    MQLogger::LogError("No sector of the wheel shows x" + std::to_string(result->WildMultiplier));
  }
  co_await ScaleTo(screen->Host(), 0, 0.4f).SetEase(Ease::InBack);
  screen->SetAlpha(0);
  Fill(0);
}

void YssavelMultiplierController::Stop() {
  SpinFeature::Stop();
  wheel->Stop();
  KillTweens(screen->Host()), KillTweens(jar);
  screen->SetAlpha(0);
  Fill(0);
}

// ---- a place on a board

void YssavelCell::Show(const std::string& amount, bool isJackpot) {
  std::string plain = "games/yssavel/symbols/sweet", own = plain + "_" + Lower(amount);
  bool hasOwn = isJackpot && Picture::Exists(own);  // which says its name
  sweet->SetEnabled(!amount.empty());
  sweet->SetPictureName(hasOwn ? own : plain);
  text->SetStyle(isJackpot ? "jackpot" : "prize");
  text->SetText(hasOwn ? "" : amount);
  added->SetText("");
  jackpot->SetEnabled(false);
}

Routine YssavelCell::CoRaise(std::string extra, std::string value, bool isJackpot) {
  if (!extra.empty()) {
    std::string own = "games/yssavel/jackpots/" + Lower(extra);
    jackpot->SetEnabled(Picture::Exists(own));
    if (jackpot->IsEnabled()) jackpot->SetPictureName(own);
    added->SetText(jackpot->IsEnabled() ? "" : "+" + extra);
    co_await motion->Play("add");
  }
  Show(value, isJackpot);
  Burst();
}

void YssavelCell::Mark(bool on) {
  KillTweens(border);
  FadeTo(border, on ? 1 : 0, on ? 0.4f : 0.3f);
}

void YssavelCell::Stretch(float times) {
  float more = 74 * (times - 1);
  Host()->SetRectSize({76, 74 + more});
  sweet->Host()->SetPosition({0, 5 + more * 0.32f});
  text->Host()->SetPosition({0, -17 - more * 0.46f});
}

void YssavelBoard::OnCreate() {
  for (int i = 0; i < cells; ++i) places.emplace_back(cell.Build(grid)->Get<YssavelCell>());
  Stretch(1);
  Clear();
}

void YssavelBoard::Stretch(float times) {
  Host()->SetRectSize({472, 238 * times});
  plate->SetPictureName(times > 1 ? "games/yssavel/board_tall" : "games/yssavel/board");
  for (int i = 0; i < cells; ++i) {
    places[i]->Host()->SetPosition(
        {static_cast<float>(i % reels - reels / 2) * 78, static_cast<float>(rows / 2 - i / reels) * 76 * times});
    places[i]->Stretch(times);
  }
}

void YssavelBoard::ShowLeft(int left) {
  bool isMore = std::exchange(shown, left) < left;  // a sweet has come
  for (size_t i = 0; i < pips.size(); ++i) {
    pips[i]->SetPictureName(static_cast<int>(i) < left ? "games/yssavel/pip_on" : "games/yssavel/pip");
    KillTweens(pips[i]->Host(), true);
    if (isMore) PunchScale(pips[i]->Host(), {0.6f, 0.6f}, 0.5f, 3);
  }
}

void YssavelBoard::Clear() {
  for (YssavelCell* one : places) one->Show(""), one->Mark(false);
  ShowLeft(0);
  Rest(false);
  Celebrate(false);
  reel->Halt();
}

void YssavelBoard::Celebrate(bool on) {
  KillTweens(light);
  light->SetAlpha(0);
  if (on) FadeTo(light, 1, 0.4f).SetEase(Ease::InOutSine).SetLoops(-1, Loops::Yoyo);
}

void YssavelBoard::Rest(bool on) {
  auto* group = Get<CanvasGroup>();
  KillTweens(group);
  FadeTo(group, on ? 0.45f : 1, 0.4f);
}

// ---- respins

// Percents of the bet; one that is as much as a jackpot is called by its name.
std::pair<std::string, bool> YssavelRespinGame::Written(const std::string& sent) const {
  std::string value = sent.substr(sent.find("|") == sent.npos ? 0 : sent.find("|") + 1);
  if (Trim(value).empty()) return {};
  if (game->prizes.IsJackpot(Upper(value))) return {Upper(value), true};
  Decimal bet = View()->PlayedBet(), worth = Worth(sent);
  for (const auto& [name, bets] : game->prizes.jackpots)
    if (worth == bets * bet) return {name, true};
  return {services::AmountText(worth), false};
}

Decimal YssavelRespinGame::Worth(const std::string& sent) const {
  Decimal bet = View()->PlayedBet();
  std::string value = Trim(sent.substr(sent.find("|") == sent.npos ? 0 : sent.find("|") + 1));
  std::string prize = value.empty() ? "" : game->prizes.Read(value, bet, PrizeUnit::Hundredths);
  if (!game->prizes.IsJackpot(prize)) return game->prizes.Worth(prize, bet);
  auto known = jackpots.find(prize);
  return known == jackpots.end() ? 0 : known->second;
}

// They are worth what the prizes leave of all that the boards have won.
void YssavelRespinGame::NameJackpots(const PlayYssavelOutputParam& result) {
  jackpots.clear();
  grand = 0, isGrandGuess = false;
  const Decimal bet = View()->PlayedBet(), full = game->prizes.Worth("GRAND", bet) * std::ssize(result.GrandWinIds);
  std::map<std::string, int> named;
  Decimal money;
  for (int i = 0; i < result.Boards(); ++i)
    for (const std::string& one : At(result.Respins.back().Last(), i)) {
      const std::string name = Upper(Trim(one.substr(one.find("|") == one.npos ? 0 : one.find("|") + 1)));
      if (game->prizes.IsJackpot(name)) ++named[name];
      else money += Worth(one);
    }
  std::vector<slots::Worth> all{{money}, {full, full}};
  for (const auto& [name, count] : named) {
    const Decimal ours = game->prizes.Worth(name, bet) * count;
    all.push_back({ours, ours});
  }
  all = ShareOut(Brought(), std::move(all));
  Decimal rest = Brought() - all[0].sum;
  size_t at = 2;
  for (const auto& [name, count] : named) {
    const slots::Worth& own = all[at++];
    if (own.guessed > 0) continue;
    jackpots[name] = own.sum.DividedBy(count, 2);
    rest -= own.sum;
  }
  if (full > 0) grand = std::max<Decimal>(0, rest), isGrandGuess = all[1].guessed > 0;
}

void YssavelRespinGame::Write(YssavelCell& cell, const std::string& sent) {
  auto [text, isJackpot] = Written(sent);
  cell.Show(text, isJackpot);
}

void YssavelRespinGame::OnStart() {
  SpinFeature::OnStart();
  Display::Shared().Changed.Subscribe(this, [this] {
    if (alone >= 0 || respinContainers.front()->Host()->IsActive()) Place(active);
  });
}

void YssavelRespinGame::MoveAside(int boards) {
  auto* upright = GetInParents<Upright>();
  bool isAside = boards > 0;
  if (isAside != home.empty()) return;
  static constexpr Vec2 beside[] = {{262, 330}, {262, 40}, {262, -180}};
  for (size_t i = 0; i < above.size(); ++i) {
    Rectangle rect = isAside ? above[i]->Rect() : home[i];
    if (isAside) {
      home.push_back(rect);
      if (boards > 2) rect.position = beside[i], rect.scale = {0.9f, 0.9f};
      else if (above[i] == sum->Host()) rect.position = {0, 476}, rect.scale = {0.68f, 0.68f};  // between the others
      else rect.position.y += 62;
    }
    upright->Add(above[i], rect, rect);
  }
  KillTweens(name);
  FadeTo(name, isAside ? 0 : 1, 0.3f);
  if (!isAside) home.clear();
}

// Several boards are as large as there is room, upright one below the other: there the frame of the reels gives way.
void YssavelRespinGame::Place(int count) {
  active = count;
  if (alone >= 0) count = 1;
  struct Shape {
    std::array<Vec2, boards> spots;
    float scale;
  };
  static constexpr Shape one{{{{0, 0}}}, 1.66f}, oneUpright{{{{0, -72}}}, 1.66f}, two{{{{0, 121}, {0, -121}}}, 1},
      twoUpright{{{{0, 124}, {0, -297}}}, 1.72f}, twoShort{{{{0, 119}, {0, -201}}}, 1.33f},
      four{{{{-207, 113}, {231, 113}, {-207, -113}, {231, -113}}}, 0.92f},
      fourShort{{{{-206, 114}, {206, 114}, {-206, -114}, {206, -114}}}, 0.86f},
      fourUpright{{{{-111, 574}, {-111, 270}, {-111, -35}, {-111, -340}}}, 1.24f};
  bool isPortrait = Display::Shared().IsPortrait(), isShort = Upright::IsShort(),
       isTall = isPortrait && (count == 2 || (count > 2 && !isShort));
  const Shape& shape = count > 2                ? (isTall       ? fourUpright
                                                   : isPortrait ? fourShort
                                                                : four)
                       : isTall                 ? (isShort ? twoShort : twoUpright)
                       : count == 2             ? two
                       : isPortrait && !isShort ? oneUpright
                                                : one;
  MoveAside(isTall ? count : 0);
  KillTweens(frame);
  FadeTo(frame, count == 1 || &shape == &fourShort ? 1 : 0, 0.3f);
  for (size_t i = 0; i < respinContainers.size(); ++i) {
    Object* board = respinContainers[i]->Host();
    bool isOpen = alone < 0 ? static_cast<int>(i) < count : static_cast<int>(i) == alone;
    KillTweens(board);
    board->SetActive(isOpen);
    respinContainers[i]->Stretch(&shape == &oneUpright ? 1.6f : 1);  // where there is room above and below
    if (isOpen)
      MoveTo(board, shape.spots[alone < 0 ? i : 0], 0.5f).SetEase(Ease::InOutCubic),
          ScaleTo(board, shape.scale, 0.5f).SetEase(Ease::InOutCubic);
  }
}

// What lies on all of them.
void YssavelRespinGame::ShowSum(const YssavelRespins::Texts& prizes) {
  Decimal all;
  for (int i = 0; i < active; ++i)
    for (const std::string& one : At(prizes, i)) all += Worth(one);
  all = std::min(all, Brought());
  auto* text = sum->GetBelow<Text>();
  if (std::string now = services::AmountText(all); now != text->GetText()) {
    text->SetText(now);
    KillTweens(text->Host(), true);
    PunchScale(text->Host(), {0.3f, 0.3f}, 0.4f, 3);
  }
  if (sum->GetAlpha() == 0) FadeTo(sum, 1, 0.3f);
}

Routine YssavelRespinGame::CoEnlarge(int board) {
  if (std::exchange(alone, board) == board) co_return;
  Place(active);
  co_await Seconds(0.5);
}

Routine YssavelRespinGame::CoPlay(LineOutputPtr given) {
  if (!IsDue(*given)) co_return;
  auto result = Of<PlayYssavelOutputParam>(given);
  View()->HideTwins();
  View()->Dim(true);
  for (int cell : result->RespinSpecial->Pos) View()->Animate(cell, Full);
  co_await Seconds(View()->Config()->GetWinTime(Short));
  NameJackpots(*result);
  std::vector<int> left = result->Begins();
  View()->PlaySound("PU_Start");
  respinsPopup->Activate(left.front());
  while (respinsPopup->IsActive()) co_await NextFrame();
  View()->HideShadowAndTwins();
  View()->PlayMusic("Respins");
  background->ChangeBackground(true, true);
  co_await CoOpen(result);
  for (size_t i = 1; i < result->Respins.size(); ++i) {
    co_await CoRespin(result->Respins[i], left);
    left = result->Respins[i].RespinsLeft;
  }
  co_await CoEnlarge(-1);
  for (int id : result->GrandWinIds)
    if (id >= 0 && id < boards) respinContainers[id]->Celebrate(true);
  co_await CoCount(result);
  co_await CoTotal(result);
  View()->PlayMusic(View()->MusicNow());
  Stop();
}

// All boards begin with the same prizes. Two stickers of the first perk make four of one.
Routine YssavelRespinGame::CoOpen(std::shared_ptr<const PlayYssavelOutputParam> result) {
  respinView->SetPerks(*result);
  const YssavelRespins& start = result->Respins.front();
  for (YssavelBoard* board : respinContainers) {
    board->Host()->SetActive(true);
    board->Clear();
    board->Reel()->Fill();
    for (int cell : result->RespinSpecial->Pos)
      if (cell >= 0 && cell < cells) Write(*board->Cell(cell), At(At(start.Windowmisc, 0), cell));
  }
  Place(1);
  for (Object* one : givesWay)
    if (auto* group = one->Get<CanvasGroup>()) group->SetBlocksRaycasts(false), FadeTo(group, 0, 0.3f);
  FadeTo(canvas, 1, 0.3f);
  co_await Seconds(0.5);
  int count = result->Boards();
  if (count > 1) {
    respinView->Blink(0);
    View()->PlaySound("Fly");
    for (int i = 0; i < count; ++i)
      Fly(spark, sky, respinView->PlaceOf(0),
          canvas->Host()->WorldCenter() + Vec2{i % 2 ? 120.0f : -120.0f, i < 2 ? 80.0f : -80.0f}, trailDuration, 80);
    co_await Seconds(trailDuration);
    Place(count);
    co_await Seconds(0.6);
  }
  ShowSum(YssavelRespins::Texts(static_cast<size_t>(count), At(start.Windowmisc, 0)));
  for (int i = 0; i < count; ++i) respinContainers[i]->ShowLeft(result->Begins()[i]);
  co_await Seconds(0.8);
}

// The reel beside a board stops empty-handed: what it has brought flies to its places.
Routine YssavelRespinGame::CoRespin(YssavelRespins respin, std::vector<int> before) {
  std::vector<Routine> turning;
  View()->PlaySound("Respin_reel_spin");
  for (int i = 0; i < active; ++i) {
    YssavelBoard* board = respinContainers[i];
    int left = At(before, i);
    board->ShowLeft(std::max(0, left - 1));
    if (left > 0) turning.push_back(board->Reel()->CoRun({12}));
  }
  for (const Routine& one : turning) co_await one;
  bool lands = false;
  for (int i = 0; i < active; ++i)
    for (int cell : At(respin.NewPrizesPos, i)) {
      if (cell < 0 || cell >= cells) continue;
      YssavelBoard* board = respinContainers[i];
      Fly(sweet, sky, board->Reel()->Host()->WorldCenter(), board->Cell(cell)->Host()->WorldCenter(), trailDuration,
          50);
      lands = true;
    }
  if (lands) co_await Seconds(trailDuration);
  for (int i = 0; i < active; ++i) {
    YssavelBoard* board = respinContainers[i];
    for (int cell : At(respin.NewPrizesPos, i)) {
      if (cell < 0 || cell >= cells) continue;
      Write(*board->Cell(cell), At(At(respin.Windowmisc, i), cell));
      board->Cell(cell)->Burst();
    }
    int left = At(respin.RespinsLeft, i);
    board->ShowLeft(left);
    if (active > 1) board->Rest(left == 0);
  }
  if (lands) View()->PlaySound("Burst");
  ShowSum(respin.Windowmisc);
  co_await Seconds(lands ? 0.6 : 0.25);
  co_await CoPerk(1, respin.RaisedRows());
  co_await CoPerk(2, respin.RaisedPlaces());
  ShowSum(respin.Last());
  std::vector<int> playing;
  for (int i = 0; i < active; ++i)
    if (At(respin.RespinsLeft, i) > 0) playing.push_back(i);
  if (active > 1 && playing.size() == 1) co_await CoEnlarge(playing.front());
}

// The perk blinks, something flies from it to each row or place, which lights up, and what it adds rises there.
Routine YssavelRespinGame::CoPerk(int perk, Upgrade upgrade) {
  auto isShut = [this](const Spot& one) { return one.board >= active; };
  std::erase_if(upgrade.aims, isShut), std::erase_if(upgrade.lit, isShut), std::erase_if(upgrade.raised, isShut);
  if (upgrade.lit.empty()) co_return;
  if (std::ranges::any_of(upgrade.lit, [this](const Spot& one) { return one.board != alone; })) co_await CoEnlarge(-1);
  respinView->Blink(perk);
  co_await Seconds(0.35);
  View()->PlaySound("Fly");
  auto at = [this](const Spot& one) { return respinContainers[one.board]->Cell(one.cell); };
  for (const Spot& one : upgrade.aims)
    Fly(spark, sky, respinView->PlaceOf(perk), at(one)->Host()->WorldCenter(), trailDuration, 70, 0.6f);
  co_await Seconds(trailDuration);
  for (const Spot& one : upgrade.lit) at(one)->Mark(true);
  co_await Seconds(0.4);
  std::vector<Routine> rising;
  for (const Upgrade::Raise& one : upgrade.raised) {
    auto [value, isJackpot] = Written(one.value);
    rising.push_back(at(one)->CoRaise(Written(one.extra).first, value, isJackpot));
  }
  for (const Routine& one : rising) co_await one;
  View()->PlaySound("Burst");
  for (const Spot& one : upgrade.lit) at(one)->Mark(false);
  co_await Seconds(0.3);
}

// Jackpots of a name are said, and count, with the first of them.
Routine YssavelRespinGame::CoCount(std::shared_ptr<const PlayYssavelOutputParam> result) {
  const YssavelRespins::Texts& last = result->Respins.back().Last();
  FadeTo(sum, 0, 0.3f);  // WIN counts it now
  struct Paid {
    std::string jackpot;
    Decimal pays;
    std::vector<YssavelCell*> places;
  };
  std::vector<Paid> all;
  for (int i = 0; i < active; ++i) {
    respinContainers[i]->Rest(false);
    for (int reel = 0; reel < reels; ++reel)
      for (int cell = reel; cell < cells; cell += reels) {
        std::string prize = At(At(last, i), cell);
        if (prize.empty()) continue;
        auto [name, isJackpot] = Written(prize);
        auto alike = isJackpot ? std::ranges::find(all, name, &Paid::jackpot) : all.end();
        if (alike == all.end()) alike = all.insert(all.end(), Paid{isJackpot ? name : ""});
        alike->pays += Worth(prize);
        alike->places.push_back(respinContainers[i]->Cell(cell));
      }
  }
  const float longest = result->GrandWinIds.empty() ? 8.0f : 2.0f;  // everybody waits for the grand prize
  float pause = std::min(0.4f, longest / static_cast<float>(std::max<size_t>(1, all.size())));
  for (const Paid& one : all) {
    View()->PlaySound("Prize_short");
    for (YssavelCell* place : one.places) place->Count();
    if (!one.jackpot.empty()) co_await SayPrize(this, one.jackpot, one.pays, static_cast<int>(one.places.size()));
    View()->Count(one.pays);
    co_await CoTakeIn(pause);
    pause *= 0.95f;
  }
  co_await Seconds(0.5);
}

// A full board brings the grand prize on top, each with a popup of its own: then the first makes way by itself.
Routine YssavelRespinGame::CoTotal(std::shared_ptr<const PlayYssavelOutputParam> result) {
  const Decimal all = Brought();
  Decimal usual = all - grand;
  View()->PlaySound("PU_End");
  if (!result->GrandWinIds.empty()) co_await TellFirst(this, respinsWinPopup, usual, 2);
  else respinsWinPopup->Activate(usual);
  while (respinsWinPopup->IsActive()) co_await NextFrame();
  for (size_t i = result->GrandWinIds.size(); i > 0; --i) {
    const Decimal from = usual, one = (all - from).DividedBy(static_cast<int>(i), 2);
    usual += one;
    co_await SayPrize(this, "GRAND", isGrandGuess ? 0 : one, 1, "Slot_FullWinsGrand");
    grandWinPopup->Activate(std::array{from, usual});
    while (grandWinPopup->IsActive()) co_await NextFrame();
  }
  View()->Won().CountTo(all);  // with what was celebrated just now
}

void YssavelRespinGame::Stop() {
  SpinFeature::Stop();
  KillTweens(canvas), KillTweens(frame), KillTweens(sum);
  canvas->SetAlpha(0), frame->SetAlpha(1), sum->SetAlpha(0);
  alone = -1;
  MoveAside(0);
  background->ChangeBackground(false, View()->IsActiveView());
  for (Object* one : givesWay)
    if (auto* group = one->Get<CanvasGroup>()) KillTweens(group), group->SetBlocksRaycasts(true), group->SetAlpha(1);
  for (YssavelBoard* board : respinContainers) board->Clear(), board->Host()->SetActive(false);
  for (SlotGamePopup* popup : {respinsPopup.Get(), respinsWinPopup.Get()}) popup->DeactivateFast();
  grandWinPopup->DeactivateFast();
  respinView->Reset();
}

// ---- what sweets cost

void YssavelButtonController::OnStart() {
  view = GetInParents<LineSlotView>();
  secretsAnalytic = view->Get<SlotGameSecretsAnalytic>();
  for (int cell = 0; cell < cells; ++cell) {
    Object* one = button.Build(Host());
    one->SetPosition(
        {static_cast<float>(cell % reels - reels / 2) * 166, static_cast<float>(rows / 2 - cell / reels) * 162});
    one->Get<Button>()->Clicked.Subscribe(this, [this, cell] { OnTap(cell); });
  }
}

void YssavelButtonController::OnTap(int cell) {
  auto [reel, row] = view->ReelAndRow(cell);
  const SlotIcon* symbol =
      reel && view->ReelsSpinner()->State() == ReelState::Stop ? reel->GetSymbolInfo(row) : nullptr;
  if (!symbol || symbol->Id < firstHigh || symbol->Id > lastHigh || said[cell]) return;
  if (secretsAnalytic) secretsAnalytic->IncreaseSecretActivatesCount("symbol", 1, SecretActivationType::Click);
  std::vector<std::string> costs = Split(Term("Yssavel_Cost_" + std::to_string(symbol->Id)), "|");
  Object* one = phrase.Build(Host());
  one->SetWorldPosition(Host()->Children().at(static_cast<size_t>(cell))->WorldCenter());
  one->GetBelow<Text>()->SetText(Random::Shared().Pick(costs));
  said[cell] = one;
  CallLater(one, 1.1f, [one] { one->Destroy(); });
}

}  // namespace games::yssavel
