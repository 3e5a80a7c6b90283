#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "features/battles/BattleData.h"

namespace features::battles {

// One face to choose.
class EmojiItem : public Component {
 public:
  void OnCreate() override;
  EmojiType Type() const { return emojiType; }
  Event<EmojiItem*> EmojiClicked;

 private:
  void OnClick() { EmojiClicked.Raise(this); }
  EmojiType emojiType = field("emojiType", EmojiType::None);
};

// Small copies of each face, ready to fly: `features/battles/EmojiBursts`. Its children have the names of the faces.
class EmojiParticleContainer : public Component {
 public:
  void Play(EmojiType type);
};

// Where the player chooses a face for his opponent; the one he sent stays beside him for a while. "group": the faces.
class EmojiContainer : public Component {
 public:
  Event<EmojiType> EmojiClicked;
  void Offer(bool on) { containerButton->Host()->SetActive(on); }
  void OnCreate() override;

 private:
  void Open() { Show(true); }
  void Close() { Show(false); }
  void Show(bool on);
  void OnChosen(EmojiItem* item);
  Ref<Button> containerButton = field("containerButton"), missClickButton = field("missClickButton");
  Ref<CanvasGroup> group = field("group");
  Ref<Image> imageFlyer = field("imageFlyer");
  Ref<EmojiParticleContainer> particles = field("particles");
  Sequence flight;
};

// What the opponent has sent.
class EmojiMessageReceiver : public Component {
 public:
  void ShowMessageEmoji(EmojiType type);
  void OnCreate() override { image->SetAlpha(0); }

 private:
  Ref<Image> image = field("image");
  Ref<EmojiParticleContainer> particles = field("particles");
  float durationShow = field("durationShow", 2.5f);
  Sequence showing;
};

}  // namespace features::battles
