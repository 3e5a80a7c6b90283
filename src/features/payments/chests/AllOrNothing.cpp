#include "features/payments/chests/AllOrNothing.h"

#include "core/ControllersManager.h"
#include "services/audio/AudioManager.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

const Component::Known<AllOrNothing> known;
constexpr const char* picture = "payments/chest_shut";
constexpr float resultLift = 84;  // the open chest stands above what came of it

}  // namespace

void AllOrNothing::OnCreate() {
  startButton->Clicked.Subscribe(this, &AllOrNothing::OnStartClick);
  finishButton->Clicked.Subscribe(this, &AllOrNothing::OnFinishClick);
  for (size_t i = 0; i < chests.size(); ++i) {
    chests[i].home = chests[i].button->Host()->Rect().position;
    chests[i].button->Clicked.Subscribe(this, [this, i] { OnChest(static_cast<int>(i)); });
  }
}

void AllOrNothing::Play(const char* sound) {
  PlaySound(sound, AudioContainerType::WithdrawalGame);
}

void AllOrNothing::ShowPage(int number) {
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<int>(i) + 1 == number);
}

void AllOrNothing::StartGame(const Decimal& start, const Decimal& staked) {
  running.Stop();
  moneyFx->Clear();
  for (const Chest& one : chests) {
    KillTweens(one.button->Host());
    one.button->Host()->SetActive(true);
    one.button->Host()->SetPosition(one.home);
    one.button->Host()->SetScale(1);
    one.button->SetInteractable(false);
    one.image->SetPictureName(picture);
  }
  resultPanel->SetActive(false);
  for (Text* text : {stake.Get(), playText.Get()})
    if (text) text->SetParameters({MoneyText(staked)});
  if (withdrawText) withdrawText->SetParameters({MoneyText(start)});
  startAmount->SetText(MoneyText(start));
  potentialAmount->SetText(MoneyText(start + staked));
  restAmount->SetText(MoneyText(start - staked));
  title->SetTerm("AllOrNothingTitle");
  ShowPage(1);
  Play("WithdrawalGame_Background");
}

void AllOrNothing::OnStartClick() {
  ShowPage(2);
  Play("WithdrawalGame_Start");
  running.Stop();
  running = MixChests();
}

Routine AllOrNothing::MixChests() {
  title->SetTerm("AllOrNothingWatch");
  Play("WithdrawalGame_PrepareChests");
  co_await Seconds(0.3f);
  Object *left = chests[0].button->Host(), *right = chests[1].button->Host();
  constexpr float turn = 0.28f, lift = 70;
  for (int i = 0; i < 4; ++i) {
    Play("WithdrawalGame_Rotating");
    Vec2 from = left->Rect().position, to = right->Rect().position;
    for (auto [chest, end, side] : {std::tuple(left, to, 1.0f), std::tuple(right, from, -1.0f)}) {
      MoveXTo(chest, end.x, turn).SetEase(Ease::InOutSine);
      MoveYTo(chest, end.y + side * lift, turn / 2).SetEase(Ease::OutSine).SetLoops(2, Loops::Yoyo);
    }
    co_await Seconds(turn + 0.05f);
  }
  LetChooseAgain();
}

void AllOrNothing::LetChooseAgain() {
  title->SetTerm("AllOrNothingChoose");
  title->SetParameters({potentialAmount->GetText(), restAmount->GetText()});
  for (const Chest& one : chests) {
    one.button->Host()->SetActive(true);
    one.button->SetInteractable(true);
    FadeTo(one.image.Get(), 1, 0.2f);
  }
  Play("WithdrawalGame_ChooseChest");
}

void AllOrNothing::OnChest(int side) {
  chosen = side;
  for (const Chest& one : chests) one.button->SetInteractable(false);
  FadeTo(chests[1 - side].image.Get(), 0.25f, 0.2f);
  title->SetTerm("AllOrNothingOpens");
  Play("WithdrawalGame_ClickChest");
  ActionChestSelected.Raise();
}

void AllOrNothing::WinOrLoseAnimation(bool isWin, const Decimal& taken) {
  prize = taken;
  running.Stop();
  running = OpenChest(isWin);
}

Routine AllOrNothing::OpenChest(bool isWin) {
  const Chest& chest = chests[chosen];
  chests[1 - chosen].button->Host()->SetActive(false);
  MoveXTo(chest.button->Host(), 0, 0.45f).SetEase(Ease::InOutSine);
  MoveYTo(chest.button->Host(), chest.home.y + resultLift, 0.45f).SetEase(Ease::InOutSine);
  ScaleTo(chest.button->Host(), 1.15f, 0.45f).SetEase(Ease::OutSine);
  co_await Seconds(0.5f);
  ShakePosition(chest.button->Host(), 0.5f, {10, 4}, 14);
  co_await Seconds(0.55f);
  chest.image->SetPictureName(isWin ? "payments/chest_full" : "payments/chest_empty");
  PunchScale(chest.button->Host(), {0.18f, 0.18f}, 0.4f, 4);
  if (isWin) moneyFx->Play();
  Play(isWin ? "WithdrawalGame_Win" : "WithdrawalGame_Lose");
  co_await Seconds(0.8f);
  ShowResult(isWin, false, prize);
}

void AllOrNothing::StartGameStep3(const Decimal& won) {
  running.Stop();
  moneyFx->Clear();
  ShowPage(2);
  chests[0].button->Host()->SetActive(false);
  chests[1].button->Host()->SetActive(true);
  chests[1].button->Host()->SetPosition({0, chests[1].home.y + resultLift});
  chests[1].button->SetInteractable(false);
  chests[1].image->SetPictureName(won > 0 ? "payments/chest_full" : "payments/chest_empty");
  ShowResult(won > 0, true, won);
}

void AllOrNothing::ShowResult(bool isWin, bool isRecovered, const Decimal& shown) {
  const char* word = isRecovered ? (isWin ? "AllOrNothingRecoverWin" : "AllOrNothingRecoverLose")
                                 : (isWin ? "AllOrNothingWin" : "AllOrNothingLose");
  title->SetTerm(word);
  resultBottom->SetTerm(word + std::string("Bottom"));
  resultAmount->SetText(MoneyText(shown));
  resultAmount->Host()->SetActive(!isRecovered || isWin);
  resultPanel->SetActive(true);
  resultPanel->SetScale(0.9f);
  ScaleTo(resultPanel, 1, 0.3f).SetEase(Ease::OutBack);
  EnableFinish(false);
  ActionReadyForFinish.Raise();
}

void AllOrNothing::EnableFinish(bool on) { finishButton->SetInteractable(on); }

}  // namespace features::payments
