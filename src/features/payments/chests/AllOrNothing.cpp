/*
 * Runs a game with two chests in which a part of a withdrawal is staked. StartGame fills in the
 * sums, OnStartClick mixes the chests, and OnChest reports that one was chosen. The outcome is
 * decided elsewhere and comes back through WinOrLoseAnimation, which opens the chest and shows the
 * result. An unfinished earlier round skips all this: WaitForOldRound, then StartGameStep3. One
 * routine at a time is kept in `running`, and Clear brings everything back to the beginning.
 */
#include "features/payments/chests/AllOrNothing.h"

#include <tuple>

#include "core/ControllersManager.h"
#include "services/audio/AudioManager.h"
#include "services/text/MoneyText.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<AllOrNothing> known;

}  // namespace

void AllOrNothing::OnCreate() {
  startButton->Clicked.Subscribe(this, &AllOrNothing::OnStartClick);
  finishButton->Clicked.Subscribe(this, &AllOrNothing::OnFinishClick);
  for (size_t i = 0; i < chests.size(); ++i)
    chests[i].button->Clicked.Subscribe(this, [this, i] { OnChest(static_cast<int>(i)); });
}

void AllOrNothing::Play(const char* sound) { PlaySound(sound, AudioContainerType::WithdrawalGame); }

// Pages count from 1, so 0 hides them all.
void AllOrNothing::ShowPage(int number) {
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) + 1 == number);
}

// Stops the routine before the tweens, as it could otherwise start new ones. Resets whatever a
// round may have left behind at any point: places, sizes, fading, shine and the result panel. The
// buttons stay locked until the chests have been mixed.
void AllOrNothing::Clear() {
  running.Stop();
  moneyFx->Clear();
  for (const Chest& one : chests) {
    Object* picture = one.image->Host();
    KillTweens(picture);
    KillTweens(one.image.Get());
    picture->SetPosition({0, 0});
    picture->SetScale(1);
    one.image->SetAlpha(1);
    one.button->Host()->SetActive(true);
    one.button->SetInteractable(false);
    one.shine->Stop();
  }
  opened->Host()->SetActive(false);
  choice->SetActive(true);
  resultPanel->SetActive(false);
}

// With 100 to withdraw and a stake of 20, the player sees 120 as what he may get and 80 as what
// remains if he loses.
void AllOrNothing::StartGame(const Decimal& amount, const Decimal& stakeNow) {
  Clear();
  start = amount;
  staked = stakeNow;
  for (const auto& text : {stake, playText}) text->SetParameters({MoneyText(staked)});
  withdrawText->SetParameters({MoneyText(start)});
  startAmount->SetText(MoneyText(start));
  for (const auto& text : potentialAmounts) text->SetText(MoneyText(start + staked));
  for (const auto& text : restAmounts) text->SetText(MoneyText(start - staked));
  title->SetTerm("AllOrNothingTitle");
  title->SetParameters({MoneyText(start), MoneyText(staked)});
  ShowPage(1);
  Play("WithdrawalGame_Background");
}

void AllOrNothing::OnStartClick() {
  ShowPage(2);
  Play("WithdrawalGame_Start");
  running.Stop();
  running = MixChests();
}

// Moves the pictures and not their buttons, so the places to click stay put and chests[0] is still
// the left one afterwards.
Routine AllOrNothing::MixChests() {
  title->SetTerm("AllOrNothingWatch");
  Play("WithdrawalGame_PrepareChests");
  co_await Seconds(0.3f);
  Object *left = chests[0].image->Host(), *right = chests[1].image->Host();
  // Positions of the pictures are offsets from their own buttons. With buttons 300 apart, the left
  // picture goes to 300 and the right one to -300, and in the next turn both go back to 0. The
  // number of turns has to be even.
  float apart = chests[1].button->Host()->Rect().position.x - chests[0].button->Host()->Rect().position.x;
  constexpr float turn = 0.28f;
  for (int i = 0; i < 4; ++i) {  // so that each ends where it began
    Play("WithdrawalGame_Rotating");
    float way = i % 2 == 0 ? apart : 0;
    // Hardly downwards: the sums stand there.
    for (auto [chest, end, lift] : {std::tuple(left, way, 44.0f), std::tuple(right, -way, -12.0f)}) {
      MoveXTo(chest, end, turn).SetEase(Ease::InOutSine);
      // Half a turn up and half a turn back make one whole turn, so the arc ends together with the
      // move sideways.
      MoveYTo(chest, lift, turn / 2).SetEase(Ease::OutSine).SetLoops(2, Loops::Yoyo);
    }
    co_await Seconds(turn + 0.05f);
  }
  LetChooseAgain();
}

// Ends the mixing, and also undoes what OnChest did: it unlocks both buttons, brings the faded
// chest back and lets them shine. So it serves as well when a choice has to be made anew.
void AllOrNothing::LetChooseAgain() {
  title->SetTerm("AllOrNothingChoose");
  for (const Chest& one : chests) {
    one.button->SetInteractable(true);
    FadeTo(one.image.Get(), 1, 0.2f);
    one.shine->Play();
  }
  Play("WithdrawalGame_ChooseChest");
}

// Locks both chests at once, so that a second click can't choose again while the outcome is
// awaited. The other one is 1 - side, which holds for two chests.
void AllOrNothing::OnChest(int side) {
  chosen = side;
  for (const Chest& one : chests) {
    one.button->SetInteractable(false);
    one.shine->Stop();
  }
  FadeTo(chests[1 - side].image.Get(), 0.25f, 0.2f);
  title->SetTerm("AllOrNothingOpens");
  Play("WithdrawalGame_ClickChest");
  ActionChestSelected.Raise();
}

// Needs a chest chosen before, since OpenChest goes by `chosen`. The sum is kept in `prize`
// because it is shown just at the routine's end.
void AllOrNothing::WinOrLoseAnimation(bool isWin, const Decimal& taken) {
  prize = taken;
  running.Stop();
  running = OpenChest(isWin);
}

Routine AllOrNothing::OpenChest(bool isWin) {
  Object *place = chests[chosen].button->Host(), *chest = chests[chosen].image->Host();
  chests[1 - chosen].button->Host()->SetActive(false);
  // The way from the chosen button to the place of the opened chest, again as an offset, since the
  // picture moves relative to its button.
  Vec2 way = opened->Host()->Rect().position - place->Rect().position;
  MoveXTo(chest, way.x, 0.45f).SetEase(Ease::InOutSine);
  MoveYTo(chest, way.y, 0.45f).SetEase(Ease::InOutSine);
  // Grows to the width of the opened picture, so that the change between them doesn't jump: from
  // 200 to 300 it is a scale of 1.5.
  ScaleTo(chest, opened->Host()->Size().x / chest->Size().x, 0.45f).SetEase(Ease::OutSine);
  co_await Seconds(0.5f);
  ShakePosition(chest, 0.5f, {10, 4}, 14);
  co_await Seconds(0.55f);
  co_await Until([] { return !shell::IsUnseen(); });  // while he is asked whether he leaves, it is still opening
  ShowOpened(isWin);
  PunchScale(opened->Host(), {0.18f, 0.18f}, 0.4f, 4);
  if (isWin) moneyFx->Play();
  Play(isWin ? "WithdrawalGame_Win" : "WithdrawalGame_Lose");
  co_await Seconds(1.5f);
  ShowResult(isWin, false, prize);
}

void AllOrNothing::ShowOpened(bool isFull) {
  for (const Chest& one : chests) one.button->Host()->SetActive(false);
  opened->SetPictureName(isFull ? "payments/chest_full" : "payments/chest_empty");
  opened->Host()->SetActive(true);
}

void AllOrNothing::WaitForOldRound() {
  Clear();
  ShowPage(0);
  title->SetTerm("AllOrNothingRecover");
}

// Shows the end of an earlier round without any animation of chests. What was to be withdrawn then
// isn't known here and `start` isn't set, so the texts must do with the stake and the sum won.
void AllOrNothing::StartGameStep3(const Decimal& won, const Decimal& stakeThen) {
  Clear();
  staked = stakeThen;
  ShowPage(2);
  ShowOpened(won > 0);
  ShowResult(won > 0, true, won);
}

void AllOrNothing::ShowResult(bool isWin, bool isRecovered, const Decimal& shown) {
  const char* word = isRecovered ? (isWin ? "AllOrNothingRecoverWin" : "AllOrNothingRecoverLose")
                                 : (isWin ? "AllOrNothingWin" : "AllOrNothingLose");
  // For a win just played with 100 to withdraw, a stake of 20 and 120 in the chest, the title
  // names 120 - 100 + 20 = 40. In a loss or a recovered round it names the stake.
  title->SetTerm(word);
  // What was in the chest is what the balance grows by: the stake had left it.
  title->SetParameters({MoneyText(isWin && !isRecovered ? shown - start + staked : staked)});
  // Each result has a second term with the same beginning: "AllOrNothingWin" goes with
  // "AllOrNothingWinBottom".
  resultBottom->SetTerm(word + std::string("Bottom"));
  resultAmount->SetText(MoneyText(shown));
  // A recovered loss has no sum to show, so resultNothing takes its place.
  resultAmount->Host()->SetActive(!isRecovered || isWin);
  resultNothing->SetActive(isRecovered && !isWin);
  choice->SetActive(false);
  resultPanel->SetActive(true);
  resultPanel->SetScale(0.9f);
  ScaleTo(resultPanel, 1, 0.3f).SetEase(Ease::OutBack);
  // Locked before the event is raised, so that a listener who unlocks it right away isn't
  // overruled.
  EnableFinish(false);
  ActionReadyForFinish.Raise();
}

void AllOrNothing::EnableFinish(bool on) { finishButton->SetInteractable(on); }

}  // namespace features::payments
