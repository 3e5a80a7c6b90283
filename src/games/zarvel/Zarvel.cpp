#include "games/zarvel/Zarvel.h"

#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "play/rules/BetWinsModels.h"
#include "services/text/NumberFormatHelper.h"

namespace games::zarvel {
namespace {

const Component::Known<ZarvelGame> known;
const Component::Known<ZarvelRung> rung;
const bool paysByGrid = [] {
  RulesBetPageModelGamesMap::RegisterGame("zarvel", [] { return std::make_shared<ZarvelBetWinsModel>(); });
  return true;
}();
constexpr int drawnBalls = 20;

}  // namespace

void ZarvelRung::SetAmount(Decimal money) { amount->SetText(services::AmountText(money)); }

void ZarvelRung::Light(bool on) {
  KillTweens(lit);
  FadeTo(lit, on ? 1 : 0, 0.2f);
  if (on) PunchScale(Host(), {0.12f, 0.12f}, 0.35f, 2);
}

void ZarvelGame::OnCreate() {
  ladder = GetAllBelow<ZarvelRung>(Inactive::Include);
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
  auto [pays, times] = PaysAt(bet);  // by hits, then by picks
  for (ZarvelRung* one : ladder)
    one->SetAmount(ReadValue<Decimal>(pays[one->Hits()][ZarvelGridController::maxBallsCount - 1]) * times);
}

void ZarvelGame::LightRung(int count) {
  for (ZarvelRung* one : ladder) one->Light(one->Hits() == count);
}

void ZarvelGame::FadeFooter(float alpha, float seconds) {
  KillTweens(footer);  // the one before may take longer
  FadeTo(footer, alpha, seconds);
}

// A play that was refused counts no balls and no hits.
void ZarvelGame::Lock(bool on) {
  grid->EnableChoice(!on);
  if (on) return;
  FadeFooter(0, 0.15f);
  LightRung(-1);
  TellChosen();
}

void ZarvelGame::OnAsked() {
  ballsImage->SetFill(0);
  UpdateCount(0);
  ShowHits(0);
  FadeFooter(1, 0.3f);
}

void ZarvelGame::Show(const PlayBaseStyleGameResponse& response) {
  auto picks = ReadValue<std::vector<int>>(response.Input), drawn = ReadValue<std::vector<int>>(response.Output);
  for (int number : drawn)
    if (!grid->ButtonOf(number)) throw std::runtime_error("no such ball: " + std::to_string(number));
  currentMatches = static_cast<int>(std::ranges::count_if(picks, [&](int number) { return Contains(drawn, number); }));
  matchAnimation->Match(picks, drawn, isFastGameAnimation);
}

void ZarvelGame::OnMatchElement(bool isMatched) {
  PlaySound(isMatched ? "BallWin" : "Ball");
  UpdateCount(balls + 1);
  if (isMatched) ShowHits(hits + 1);
  if (balls == drawnBalls && hits == 0) LightRung(0);  // none at all wins too, but only now
}

void ZarvelGame::ShowHits(int count) {
  hits = count;
  countTitle->SetTerm("Zarvel_Hits");
  countText->SetText(std::to_string(hits) + " / " + std::to_string(ZarvelGridController::maxBallsCount));
  KillTweens(countText->Host(), true);  // fast balls come sooner than it rests
  if (hits > 0) PunchScale(countText->Host(), {0.5f, 0.5f}, 0.4f, 3);
  LightRung(hits > 0 ? hits : -1);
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
