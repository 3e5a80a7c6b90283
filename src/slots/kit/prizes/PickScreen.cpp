#include "slots/kit/prizes/PickScreen.h"

#include "engine/base/Random.h"
#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"

namespace slots {
namespace {
const Component::Known<PickCard> knownCard("PickCard");
const Component::Known<PickScreen> known("PickScreen");
}  // namespace

// ---- a card

void PickCard::OnCreate() {
  if (image->GetPicture()) closed = image->GetPicture()->Name();
  button->Clicked.Subscribe(this, [this] { Tapped.Raise(this); });
  Allow(false);
}

void PickCard::Close() {
  motion->StopAll();
  motion->Play("closed").Complete();
  image->SetPictureName(closed);
  text->SetText("");
  Allow(false);
}

void PickCard::Stir() {
  if (motion->Has("stir")) motion->Play("stir");
}

Tween PickCard::Open(const Inside& inside, const std::string& how) {
  if (!inside.picture.empty()) image->SetPictureName(inside.picture);
  text->SetText(inside.text);
  if (motion->IsPlaying("stir")) motion->Complete("stir");
  motion->StopAll();
  return motion->Play(how);
}

// ---- all of them

void PickScreen::OnStart() {
  cards = GetAllBelow<PickCard>(Inactive::Include);
  for (PickCard* card : cards) card->Tapped.Subscribe(this, &PickScreen::Tap);
  Close();
}

void PickScreen::Show(bool on) {
  SetActive(screen, on);
  picked = nullptr;
  for (PickCard* card : cards) card->Close();
}

void PickScreen::Close() {
  StopRoutines();
  motion->StopAll();
  Show(false);
}

void PickScreen::Tap(PickCard* card) {
  if (picked) return;
  picked = card;
  for (PickCard* one : cards) one->Allow(false);
}

Routine PickScreen::CoWait(float seconds) {
  if (keepsRealTime)
    co_await RealSeconds(static_cast<double>(seconds));
  else
    co_await Seconds(seconds);
}

Routine PickScreen::CoStir() {
  for (size_t i = 0; !picked; i = (i + 1) % cards.size()) {
    co_await Seconds(stirPause);
    if (!picked) cards[i]->Stir();
  }
}

Routine PickScreen::CoPlay(Draw draw) {
  if (cards.empty()) co_return;
  words->SetText(Term(intro.empty() ? term : intro));
  Show(true);
  game->sounds.Play("Screen_Change");
  motion->Play("show");
  co_await Seconds(readyAfter);
  for (PickCard* card : cards) card->Allow(true);
  words->SetText(Term(term));
  CoStir();
  OnActivate.Raise(this);
  for (float waited = 0; !picked; waited += Time().delta) {
    co_await NextFrame();
    if (!picked && waited >= patience) PickItem(Random::Shared().Next(ItemsCount()));
  }
  game->sounds.Play("Item_Click");
  picked->Open(draw.won, "open");
  co_await Seconds(openTime);
  game->sounds.Play(draw.sound);
  words->SetText(draw.message);
  size_t next = 0;
  for (PickCard* card : cards)
    if (card != picked.Get() && next < draw.others.size()) card->Open(draw.others[next++], "missed");
  co_await CoWait(resultTime);
  co_await motion->Play("hide");
  PickCard* last = picked;
  Show(false);
  picked = last;  // whoever asks where it stood
}

}  // namespace slots
