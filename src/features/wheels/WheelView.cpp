#include "features/wheels/WheelView.h"

#include "core/ControllersManager.h"
#include "services/audio/AudioManager.h"
#include "services/text/MoneyText.h"

namespace features::wheels {
namespace {

const Component::Known<WheelPrizeView> sector;
const Component::Known<LockItemSecretWheel> shutters;
const Component::Known<WheelView> known;
constexpr const char* running = "Wheel";  // the layer of the sound

void Play(const std::string& sound) { PlaySound(sound, AudioContainerType::WheelOfFortune); }

// Neighbours never share a colour, also where the last sector meets the first.
size_t ColorOf(size_t place, size_t sectors, size_t colors) {
  bool meetsFirst = place + 1 == sectors && place % colors == 0 && sectors > 1;
  return meetsFirst ? std::min<size_t>(1, colors - 1) : place % colors;
}

}  // namespace

// A slice is a disc of which only its share is filled, clockwise from the top: turned back by half of it, it lies
// around the top.
void WheelPrizeView::Init(const WheelPrizeData& prize, Color color, float share) {
  if (slice) {
    slice->SetFill(share);
    slice->Host()->SetRotation(share * 180);
    slice->SetColor(color);
  }
  std::string sum = prize.Amount(true);
  if (icon) icon->SetPictureName(prize.icon);
  if (amount) amount->SetText(sum);
  if (!name) return;
  name->SetText(prize.IsMoney() && !sum.empty() ? MarketCurrency() : prize.name);
  if (!sum.empty()) name->Host()->SetPosition({0, aboveIcon});
}

void WheelPrizeView::ShowWords(bool on) {
  if (icon) icon->Host()->SetScale(on ? 1 : alone);
  for (const auto& text : {amount, name})
    if (text) text->Host()->SetActive(on);
}

void WheelPrizeView::SetBlur(float value) {
  for (const auto& image : {slice, icon})
    if (image) image->SetEffect(value > 0 ? Effect::Blur({value, 0}) : Effect{});
  for (const auto& text : {amount, name})
    if (text) text->SetAlpha(value > 0 ? 0.4f : 1);
}

// ---- the shutters

void LockItemSecretWheel::SetCount(int sectors) {
  for (Image* one : std::exchange(blades, {}))
    if (one) one->Host()->Destroy();
  share = 0.5f / static_cast<float>(std::max(1, sectors));
  for (int i = 0; i < sectors * 2; ++i) {
    auto* one = blade.Build<Image>(Host());
    if (!one) continue;
    // The two of a sector start at its sides: every other one runs against the clock.
    bool isLeft = i % 2 == 0;
    one->Host()->SetRotation((isLeft ? share : -share) * 360 - static_cast<float>(i / 2) * share * 720);
    if (!isLeft) one->Host()->SetScale(Vec2{-1, 1});
    blades.push_back(one);
  }
  if (cover) cover->Host()->SetAsLast();
  isOpen = false;
  Move(0);
}

void LockItemSecretWheel::Move(float part) {
  for (Image* one : blades)
    if (one) one->SetFill(share * (1 - part));
}

Routine LockItemSecretWheel::PlayOpenAnimation(bool open) {
  if (isOpen == open || blades.empty()) co_return;
  isOpen = open;
  if (!open && cover) co_await FadeTo(cover, 1, 0.35f);
  Play("secret_wheel_open");
  co_await TweenValue(this, open ? 0.0f : 1.0f, open ? 1.0f : 0.0f, duration, [this](float part) {
    Move(part);
  }).SetEase(Ease::InOutCubic);
  if (cover) FadeTo(cover, 0, 0.35f);
}

// ---- the ring

void WheelView::OnCreate() {
  if (play) play->Clicked.Subscribe(this, &WheelView::OnPlayClick);
  if (!wheel) return;
  wheel->Passed.Subscribe(this, &WheelView::OnPeg);
  wheel->Landed.Subscribe(this, &WheelView::OnLanded);
}

void WheelView::Init(const std::vector<WheelConfig>& sectors) {
  Reset();
  if (!wheel) return;
  wheel->SetCount(static_cast<int>(sectors.size()));
  float share = 1 / static_cast<float>(std::max<size_t>(1, sectors.size()));
  for (size_t i = 0; i < sectors.size(); ++i) {
    Object* object = wheel->Sector(static_cast<int>(i));
    auto* view = object ? object->Get<WheelPrizeView>() : nullptr;
    if (view)
      view->Init(Describe(sectors[i]), colors.empty() ? Color{} : colors[ColorOf(i, sectors.size(), colors.size())],
                 share);
  }
  ShowWords();
  if (light) {
    light->SetFill(share);
    light->Host()->SetRotation(share * 180);
  }
  if (lock) lock->SetCount(static_cast<int>(sectors.size()));
}

// Beside the middle nobody could read them.
void WheelView::ShowWords() {
  for (auto* one : wheel->GetAllBelow<WheelPrizeView>(Inactive::Include)) one->ShowWords(inCentre);
}

void WheelView::OnPeg() { Play("Wheel_Tick"); }

void WheelView::OnLanded() {
  StopSound(running);
  Play("Wheel_Sector");
}

Routine WheelView::Rotate(int sector, bool isFast) {
  SetLoading(false);
  if (!wheel) co_return;
  if (lock) co_await lock->PlayOpenAnimation(true);
  Play("Wheel_Rotation");
  sharpening = TweenValue(this, blur, 0, isFast ? 1.0f : 2.9f, [this](float value) { Blur(value); });
  co_await wheel->CoSpin(sector, isFast);
  if (lock) co_await lock->PlayOpenAnimation(false);
}

void WheelView::Reset() {
  StopRoutines();
  SetLoading(false);
  if (wheel) wheel->Stop();
  sharpening.Kill();
  Blur(0);
  StopSound(running);
}

// In a few steps: each is worked out once, and then drawn like any other picture.
void WheelView::Blur(float value) {
  constexpr float step = 3.5f;
  float stepped = std::ceil(value / step) * step;
  if (!wheel || std::exchange(blurred, stepped) == stepped) return;
  for (auto* one : wheel->GetAllBelow<WheelPrizeView>(Inactive::Include)) one->SetBlur(stepped);
}

void WheelView::SetInteractivity(bool on) {
  if (play) play->SetInteractable(on);
  if (on && inCentre) CoUnlock(0);
}

// What a secret ring can give is seen before it turns.
Routine WheelView::CoUnlock(float after) {
  co_await Seconds(after);
  if (lock && inCentre && HasSectors()) co_await lock->PlayOpenAnimation(true);
}

void WheelView::SetLoading(bool on) {
  trembling.Kill();
  Object* disc = wheel ? wheel->Host() : nullptr;
  if (!disc) return;
  disc->SetRotation(0);
  if (on) trembling = RotateTo(disc, 2.5f, 0.12f).SetLoops(-1, Loops::Yoyo).SetEase(Ease::InOutSine);
}

void WheelView::SetBalance(int spins) {
  if (badge) badge->SetActive(spins > 0);
  if (count) count->SetText(std::to_string(spins));
}

// The places have their sizes. It changes places at once, and looks as if it had only begun to move.
void WheelView::MoveTo(Object* place, bool toCentre, bool atOnce) {
  if (!place) return;
  inCentre = toCentre;
  if (wheel) ShowWords();
  if (light) FadeAnew(light, 0, 0.2f);  // what it won was shown
  Object* own = Host();
  Object* old = own->Parent();
  float ratio = old && place->Rect().scale.x > 0 ? old->Rect().scale.x / place->Rect().scale.x : 1;
  if (old != place) {
    own->SetParent(place, true);
    own->SetScale(own->Rect().scale.x * ratio);
  }
  moving.Kill();
  float seconds = atOnce ? 0 : 0.55f, caption = toCentre ? 1 : labelScale;
  if (play) play->Host()->SetActive(toCentre);
  if (toCentre) CoUnlock(seconds);
  if (atOnce) {
    own->SetPosition({});
    own->SetScale(1.0f);
    if (label) label->SetScale(caption);
    return;
  }
  moving = Sequence(this);
  moving.Append(engine::MoveTo(own, {}, seconds).SetEase(Ease::InOutCubic));
  moving.Join(ScaleTo(own, 1, seconds).SetEase(Ease::InOutCubic));
  if (label) moving.Join(ScaleTo(label, caption, seconds));
}

}  // namespace features::wheels
