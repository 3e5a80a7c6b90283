#include "features/battles/BattleEmoji.h"

#include "engine/base/Text.h"
#include "engine/ui/UIExtensions.h"

namespace features::battles {
namespace {

const Component::Known<EmojiItem> item;
const Component::Known<EmojiParticleContainer> bursts;
const Component::Known<EmojiContainer> container;
const Component::Known<EmojiMessageReceiver> receiver;

constexpr float fadeTime = 0.25f;

std::string PictureOf(EmojiType type) { return "battles/emoji_" + Lower(NameOf(type)); }

}  // namespace

void EmojiItem::OnCreate() {
  Ref(Get<Image>())->SetPictureName(PictureOf(emojiType));
  Need<Button>()->Clicked.Subscribe(this, &EmojiItem::OnClick);
}

void EmojiParticleContainer::Play(EmojiType type) {
  for (Object* burst : Host()->Children())
    if (auto* particles = burst->Get<Particles>()) {
      if (burst->Name() == NameOf(type)) particles->Play();
      else particles->Stop();
    }
}

// ---- the player's

void EmojiContainer::OnCreate() {
  containerButton->Clicked.Subscribe(this, &EmojiContainer::Open);
  missClickButton->Clicked.Subscribe(this, &EmojiContainer::Close);
  for (auto* one : group->GetAllBelow<EmojiItem>(Inactive::Include))
    one->EmojiClicked.Subscribe(this, &EmojiContainer::OnChosen);
  imageFlyer->SetAlpha(0);
  Show(false);
}

void EmojiContainer::Show(bool on) {
  SetActiveWithInteractable(group, on);
  missClickButton->Host()->SetActive(on);
  SetActive(containerButton.Get(), !on);
}

void EmojiContainer::OnChosen(EmojiItem* chosen) {
  flight.Kill();
  imageFlyer->SetPictureName(PictureOf(chosen->Type()));
  imageFlyer->SetAlpha(1);
  Object* flyer = imageFlyer->Host();
  flyer->SetWorldPosition(chosen->Host()->WorldCenter());
  particles->Play(chosen->Type());
  flight = Sequence(this);
  flight.AppendInterval(1)
      .Append(MoveTo(flyer, {}, 0.5f).SetEase(Ease::InOutCubic))
      .AppendInterval(5)
      .Append(FadeTo(imageFlyer, 0, fadeTime));
  Close();
  EmojiClicked.Raise(chosen->Type());
}

// ---- the opponent's

void EmojiMessageReceiver::ShowMessageEmoji(EmojiType type) {
  if (!BattleRemoteConfigData::Current().EmojiEnabled) return;
  showing.Kill();
  image->SetPictureName(PictureOf(type));
  particles->Play(type);
  image->Host()->SetScale(0.5f);
  showing = Sequence(this);
  showing.Append(FadeTo(image, 1, fadeTime)).Join(ScaleTo(image->Host(), 1, fadeTime).SetEase(Ease::OutBack));
  showing.AppendInterval(durationShow).Append(FadeTo(image, 0, fadeTime));
}

}  // namespace features::battles
