/*
 * Runs the celebration as one sequence: after a delay the balloons and the pulse begin, then the
 * confetti grows and its particles start. Parts that aren't set are left out. ResetTemplate brings
 * everything back to rest, and Play calls it first, so a second call replaces the running one.
 */
#include "shell/widgets/CongratulationsController.h"

namespace shell {
namespace {

const Component::Known<CongratulationsController> known;

}  // namespace

void CongratulationsController::Play(const std::vector<Ref<Object>>& objects, float extraDelay) {
  ResetTemplate();
  for (const auto& object : objects)
    if (object) object->SetActive(true);
  Sequence scene(this);
  // A negative extraDelay counts as 0. With extraDelay 1, baseDelay 0.5 and animationDuration 0.6,
  // the balloons start at 1.5 s, the confetti grows from 2.0 s to 2.6 s and the particles follow;
  // without confettiObject they start at 1.5 s too.
  scene.AppendInterval(std::max(extraDelay, 0.0f) + baseDelay);
  scene.AppendCallback([this] {
    Float();
    Pulse();
  });
  if (confettiObject) {
    scene.AppendInterval(baseDelay);
    scene.Append(ScaleTo(confettiObject, 1, animationDuration).SetEase(Ease::OutBack));
  }
  scene.AppendCallback([this] {
    if (confettiParticles) confettiParticles->Play();
  });
  if (shinyFX) shinyFX->Play();
}

void CongratulationsController::Float() {
  if (!balloonsPanel) return;
  // The reset in Play has filled balloonsStart by now.
  MoveYTo(balloonsPanel, balloonsStart->y + floatOffsetY, floatDuration)
      .SetEase(Ease::InOutSine)
      .SetLoops(-1, Loops::Yoyo);
}

void CongratulationsController::Pulse() {
  if (!pulseImage) return;
  pulseImage->SetAlpha(alphaMin);
  FadeTo(pulseImage, alphaMax, alphaPulseDuration).SetEase(Ease::InOutSine).SetLoops(-1, Loops::Yoyo);
}

void CongratulationsController::ResetTemplate() {
  KillTweens(this);
  for (const auto* objects : {&templateObjects, &decorationOnly})
    for (const auto& object : *objects)
      if (object) object->SetActive(false);
  if (confettiParticles) {
    confettiParticles->Stop();
    confettiParticles->Clear();
  }
  if (shinyFX) shinyFX->Stop();
  if (balloonsPanel) {
    // Taken at the first reset only: a later one may find the panel in mid-float, and its resting
    // place would drift.
    if (!balloonsStart) balloonsStart = balloonsPanel->Rect().position;
    // The float loops without end, so it has to be killed before the position is set, or it would
    // move the panel away again.
    KillTweens(balloonsPanel);
    balloonsPanel->SetPosition(*balloonsStart);
  }
  if (confettiObject) {
    KillTweens(confettiObject);
    confettiObject->SetScale(0.0f);
  }
  if (pulseImage) {
    KillTweens(pulseImage);
    pulseImage->SetAlpha(alphaMin);
  }
}

}  // namespace shell
