#include "features/lootboxes/CardSurprise.h"

#include "core/Analytic.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Particles.h"
#include "services/images/ImageLoader.h"

namespace features::lootboxes {
namespace {
const Component::Known<CardSurprise> card;
const Component::Known<SurpriseBoxAnim> box;
}  // namespace

void CardSurprise::OnCreate() { Ref(Get<Button>())->Clicked.Subscribe(this, &CardSurprise::OnClick); }

void CardSurprise::SetCard(const ThingType& prize) {
  StopRoutines();
  Host()->SetActive(true);
  prizeType = prize;
  isOpen = isOpening = loadIsover = false;
  picture = nullptr;
  Need<Button>()->SetInteractable(true);
  shirtPart->SetActive(true);
  shirtPart->SetScale(1);
  facePart->SetActive(false);
  glow->SetAlpha(0);
  const Localization& words = Localization::Instance();
  const std::string& name = words.LanguageCode() == "ru" ? prize.title : prize.titleEng;
  title->SetText(name.empty() ? words.GetTranslation("lootbox_openBox_error_title_card") : name);
  if (prize.imageUrl.empty()) return void(loadIsover = true);
  ImageLoader::Load(this, prize.imageUrl, [this, url = prize.imageUrl](PicturePtr came) {
    if (url != prizeType.imageUrl) return;  // of a former prize
    picture = std::move(came);
    if (picture) icon->SetPicture(picture);  // also when the card lies open already
    loadIsover = true;
  });
}

void CardSurprise::OpenCard(bool clickOpenAll) {
  if (!Host()->IsActive() || isOpen || std::exchange(isOpening, true)) return;
  Need<Button>()->SetInteractable(false);
  SetAnimation(clickOpenAll);
}

Routine CardSurprise::Flip(bool toFace) {
  Object *from = toFace ? shirtPart : facePart, *to = toFace ? facePart : shirtPart;
  co_await ScaleTo(from, Vec2{0.02f, 1}, durationRotate).SetEase(Ease::InSine);
  from->SetActive(false);
  to->SetActive(true);
  to->SetScale({0.02f, 1});
  co_await ScaleTo(to, Vec2{1, 1}, durationRotate).SetEase(Ease::OutSine);
}

Routine CardSurprise::SetAnimation(bool clickOpenAll) {
  icon->SetAlpha(0);
  for (int i = 0; !loadIsover && i <= limitRotation; ++i) {
    co_await Flip(true);
    co_await Flip(false);
  }
  icon->SetAlpha(1);
  if (!picture) {
    icon->SetPictureName(errorSpritePrize);
    MQLogger::LogError("ErrorImageLoader can't load Image " + prizeType.imageUrl);
  }
  co_await Flip(true);
  FadeTo(glow, 0.55f, 0.2f);
  isOpen = true;
  if (!clickOpenAll) Analytic::Send({"mq_surprise_open_card", {{"text", prizeType.title}}});
}

// ---- the box

void SurpriseBoxAnim::SetTypeLootBox(BonusBalanceType type) {
  StopRoutines();
  Object* body = iconPrize->Host();
  for (const Owner* one : std::initializer_list<const Owner*>{body, fog->Host(), glow.Get(), fog.Get()})
    KillTweens(one);
  Host()->SetActive(true);
  iconPrize->SetPictureName(type == BonusBalanceType::SUPER_MYSTERY_BOX ? "lootboxes/super_mystery_box"
                                                                        : "lootboxes/mystery_box");
  body->SetActive(true);
  body->SetPosition({0, 0});
  body->SetScale(1);
  glow->SetAlpha(0);
  fog->SetAlpha(0);
  for (const auto& one : {sparkles, burst}) one->Need<Particles>()->Clear();
}

Routine SurpriseBoxAnim::Open() {
  Object* body = iconPrize->Host();
  sparkles->Need<Particles>()->Play();
  ShakePosition(body, duration, {strength, strength}, vibro, 90, false).SetEase(Ease::InCubic);
  FadeTo(glow, 0.8f, duration).SetEase(Ease::InCubic);
  for (auto [size, ease] : {std::pair(1.2f, Ease::InExpo),
                            {1.1f, Ease::Linear},
                            {1.3f, Ease::InExpo},
                            {1.2f, Ease::Linear},
                            {1.4f, Ease::InExpo}})
    co_await ScaleTo(body, size, duration / 5).SetEase(ease);
  sparkles->Need<Particles>()->Stop();
  burst->Need<Particles>()->Play();
  body->SetActive(false);
  FadeTo(glow, 0, duration / 2);
  fog->SetAlpha(0.85f);
  fog->Host()->SetScale(1);
  ScaleTo(fog->Host(), 6, duration);
  FadeTo(fog, 0, duration);
}

}  // namespace features::lootboxes
