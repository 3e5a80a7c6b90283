#include "games/zarvel/Zarvel.h"

#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "play/rules/BetWinsModels.h"
#include "services/text/NumberFormatHelper.h"

namespace games::zarvel {
namespace {

const Component::Known<ZarvelGame> known;
const Component::Known<ZarvelRung> rung;
const Component::Known<ZarvelLadder> ladder;
const bool paysByGrid = [] {
  RulesBetPageModelGamesMap::RegisterGame("zarvel", [] { return std::make_shared<ZarvelBetWinsModel>(); });
  return true;
}();
constexpr int drawnBalls = 20;

}  // namespace

void ZarvelRung::Show(int by, Decimal money) {
  count = by;
  hits->SetText(std::to_string(by));
  amount->SetText(services::AmountText(money));
}

void ZarvelRung::Light(bool on) {
  FadeAnew(lit, on ? 1 : 0, 0.2f);
  if (on) PunchScale(Host(), {0.12f, 0.12f}, 0.35f, 2);
}

void ZarvelLadder::OnCreate() { Display::Shared().Changed.Subscribe(this, &ZarvelLadder::Arrange); }

void ZarvelLadder::Show(const std::vector<std::pair<int, Decimal>>& wins) {
  shown = wins.size();
  while (rungs.size() < shown) rungs.emplace_back(rung.Build<ZarvelRung>(Host()));
  for (size_t i = 0; i < rungs.size(); ++i) {
    rungs[i]->Host()->SetActive(i < shown);
    if (i < shown) rungs[i]->Show(wins[i].first, wins[i].second);
  }
  Arrange();
}

void ZarvelLadder::Light(int hits) {
  for (const auto& one : rungs) one->Light(one->Hits() == hits);
}

// In portrait, a longer sum gets more room than a shorter one.
void ZarvelLadder::Arrange() {
  constexpr float top = 98, bottom = -194, aside = 512, pitch = 47, width = 668, gap = 4;
  const bool isPortrait = Display::Shared().IsPortrait();
  size_t letters = 0;
  for (size_t i = 0; i < shown; ++i) letters += rungs[i]->Letters() + 5;
  float step = shown > 1 ? std::min(pitch, (top - bottom) / static_cast<float>(shown - 1)) : pitch, left = -width / 2;
  for (size_t i = 0; i < shown; ++i) {
    Object* one = rungs[i]->Host();
    if (isPortrait) {
      float own = width * static_cast<float>(rungs[i]->Letters() + 5) / static_cast<float>(letters);
      one->SetRectSize({own - gap, 92});
      one->SetPosition({left + own / 2, 346});
      one->SetScale(1);
      left += own;
    } else {
      one->SetRectSize({182, 41});
      one->SetPosition({aside, bottom + step * static_cast<float>(i)});
      one->SetScale(step / pitch);
    }
  }
}

void ZarvelGame::OnCreate() {
  ladder = GetBelow<ZarvelLadder>(Inactive::Include);
  betView->BetChanged.Subscribe(this, &ZarvelGame::OnBetChanged);
  grid->UpdateSelectButtonsCount.Subscribe(this, &ZarvelGame::TellChosen);
  grid->UpdateSelectButtonsCount.Subscribe(this, &ZarvelGame::TellReady);
  matchAnimation->MatchElement.Subscribe(this, &ZarvelGame::OnMatchElement);
  matchAnimation->MatchFinish.Subscribe(this, &ZarvelGame::Finish);
}

void ZarvelGame::TellChosen() { countTitle->SetTerm(IsReady() ? "Zarvel_Chosen" : "Zarvel_Choose"); }

void ZarvelGame::Prepare() {
  matchAnimation->ResetMatch();
  winFx->Stop();
  grid->UnselectAll();
  OnBetChanged(betView->Bet());
}

void ZarvelGame::OnBetChanged(Decimal bet) {
  ladder->Show(ZarvelBetWinsModel::WinsOf(ReadValue<ZarvelBetWinsModel::Grid>(PaysAt(bet))));
}

void ZarvelGame::FadeFooter(float alpha, float seconds) {
  FadeAnew(footer, alpha, seconds);  // ends a fade that is still running
}

// When the grid is unlocked, the counts of balls and hits disappear: the casino may have refused the round.
void ZarvelGame::Lock(bool on) {
  grid->EnableChoice(!on);
  if (on) return;
  FadeFooter(0, 0.15f);
  ladder->Light(-1);
  TellChosen();
}

void ZarvelGame::OnAsked() {
  ballsImage->SetFill(0);
  UpdateCount(0);
  ShowHits(0);
  FadeFooter(1, 0.3f);
}

void ZarvelGame::Show(const PlayResult& response) {
  auto picks = ReadValue<std::vector<int>>(response.Input), drawn = ReadValue<std::vector<int>>(response.Output);
  for (int number : drawn)
    if (!grid->ButtonOf(number)) throw std::runtime_error("no such ball: " + std::to_string(number));
  if (picks != grid->Selected()) {
    grid->SelectConcrete(picks);
    ShowHits(0);
  }  // as the casino knows them
  currentMatches = static_cast<int>(std::ranges::count_if(picks, [&](int number) { return Contains(drawn, number); }));
  CoFinishAnyway(matchAnimation->Match(picks, drawn, isFastGameAnimation));
}

void ZarvelGame::OnMatchElement(bool isMatched) {
  PlaySound(isMatched ? "BallWin" : "Ball");
  UpdateCount(balls + 1);
  if (isMatched) ShowHits(hits + 1);
  if (balls == drawnBalls && hits == 0) ladder->Light(0);  // having no hits at all wins, too
}

void ZarvelGame::ShowHits(int count) {
  hits = count;
  countTitle->SetTerm("Zarvel_Hits");
  countText->SetText(std::to_string(hits) + " / " + std::to_string(ZarvelGridController::maxBallsCount));
  KillTweens(countText->Host(), true);  // in fast games the next ball may come before the animation ends
  if (hits > 0) PunchScale(countText->Host(), {0.5f, 0.5f}, 0.4f, 3);
  ladder->Light(hits > 0 ? hits : -1);
}

void ZarvelGame::UpdateCount(int count) {
  balls = count;
  ballsText->SetText(Term("BallsPlayed") + " " + std::to_string(balls) + " / " + std::to_string(drawnBalls));
  FillTo(ballsImage, static_cast<float>(balls) / drawnBalls, 0.25f);
}

void ZarvelGame::OnResult(bool isWin) {
  FadeFooter(0, 0.2f);
  if (isWin) winFx->Play();
}

}  // namespace games::zarvel
