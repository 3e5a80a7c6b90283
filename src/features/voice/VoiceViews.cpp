#include "features/voice/VoiceViews.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/base/Random.h"
#include "engine/device/Display.h"
#include "engine/scene/World.h"
#include "engine/ui/PortraitLayout.h"
#include "features/voice/VoiceControlPresenter.h"
#include "services/audio/AudioManager.h"
#include "shell/pages/IPageNavigator.h"

namespace features::voice {
namespace {
const Component::Known<ListenWaveAnimation> wave;
const Component::Known<VoiceControlWidget> widget;
const Component::Known<VoiceControlSideAnimationView> side;
const Component::Known<VoiceControlToggle> toggle;
const Component::Known<VoiceControlTutorialPopup> tutorial;
}  // namespace

// ---- both looks

void VoiceControlViewBase::OnStart() {
  controller = GetController<VoiceController>();
  controller->StateChanged.Subscribe(this, &VoiceControlViewBase::OnState);
  controller->TimedOut.Subscribe(this, &VoiceControlViewBase::OnTimeout);
  controller->TextRecognized.Subscribe(this, &VoiceControlViewBase::OnText);
  SetState(controller->CurrentVoiceState());
  PlaySound("voice_activation");
}

void VoiceControlViewBase::PlaySound(const char* name) const {
  services::PlaySound(name, AudioContainerType::VoiceControl);
}

void VoiceControlViewBase::OnState(VoiceState state) {
  SetState(state);
  bool isSilent =
      std::exchange(suppressNextListeningSound, state == VoiceState::Success || state == VoiceState::Failure);
  if (state == VoiceState::Success) PlaySound("voice_success");
  if (state == VoiceState::Failure) PlaySound("voice_error");
  if (state == VoiceState::Listening && !isSilent) PlaySound("voice_listening");
}

// ---- the widget

void ListenWaveAnimation::OnStart() {
  float half = static_cast<float>(bars.size() / 2);
  auto random = [](double least, double most) {
    return static_cast<float>(least + (most - least) * Random::Shared().NextDouble());
  };
  for (size_t i = 0; i < bars.size(); ++i) {  // the middle ones move most
    float outside = Clamp01(std::abs(static_cast<float>(i) - half) / std::max(half, 1.0f));
    ways.push_back({(8.5f - 7.3f * outside) * random(0.85, 1.15), random(0, 6.28), random(0.6, 1.4)});
  }
  SetPlaying(isAnimating);
}

void ListenWaveAnimation::SetPlaying(bool on) {
  isAnimating = on;
  if (on) return;
  for (const auto& bar : bars) bar->SetSize({bar->Size().x, minHeight});
  if (backgroundCircle) backgroundCircle->SetScale(1);
}

void ListenWaveAnimation::OnFrame() {
  if (!isAnimating) return;
  auto* microphone = NeedController<VoiceController>()->GetMicrophone();
  float loudness = microphone ? Loudness(microphone->Latest(256)) : 0;
  float level = loudness < noiseThreshold ? 0 : loudness * loudness * sensitivity, idle = 1 - Clamp01(5 * level),
        step = Time().realDelta;
  for (size_t i = 0; i < bars.size(); ++i) {
    float pulse = std::sin(static_cast<float>(Time().real) * 4 * ways[i].speed + ways[i].phase) * 0.5f + 0.5f;
    float wanted = minHeight + Clamp01(idle * 0.35f * pulse + level * ways[i].weight) * (maxHeight - minHeight),
          height = bars[i]->Size().y;
    bars[i]->SetSize(
        {bars[i]->Size().x, Lerp(height, wanted, Clamp01((height < wanted ? attackSpeed : releaseSpeed) * step))});
  }
  if (backgroundCircle)
    backgroundCircle->SetScale(
        Lerp(backgroundCircle->Rect().scale.x, 1 + 0.15f * Clamp01(1.5f * level), Clamp01(25 * step)));
}

void VoiceControlWidget::OnStart() {
  VoiceControlViewBase::OnStart();
  position = Host()->Rect().position;
  if (auto* navigator = GetController<shell::IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &VoiceControlWidget::OnPageChanged);
  Display::Shared().Changed.Subscribe(this, [this] { Place(0); });
  bubble->SetAlpha(0);
  Place(0);
}

// Clear of the bet panel, of what stands at the foot of an upright lobby, and of the names of its games.
void VoiceControlWidget::Place(float seconds) {
  auto* navigator = GetController<shell::IPageNavigator>();
  PageId page = navigator ? navigator->CurrentPageId() : PageId::None;
  bool isGame = GameOf(page);
  bool isPortrait = Display::Shared().IsPortrait();
  KillTweens(Host());
  MoveTo(Host(),
         isGame       ? (isPortrait ? gamePositionPortrait : gamePosition)
         : isPortrait ? (PortraitLayout::IsShort() ? positionShort : positionPortrait)
                      : position,
         seconds)
      .SetEase(Ease::OutQuad);
}

void VoiceControlWidget::SetState(VoiceState state) {
  for (size_t i = 0; i < states.size(); ++i)
    if (states[i]) FadeTo(states[i].Get(), i == static_cast<size_t>(state) ? 1 : 0, fadeDuration);
  listenWaveAnimation->SetPlaying(state == VoiceState::Listening);
  if (back) {
    bool isListening = state == VoiceState::Listening;
    back->SetLayerAlpha("Background_0", isListening ? 0.5f : 0);
    back->SetLayerAlpha("Background_1", isListening ? 0.3f : 0);
    back->SetLayerAlpha("Background_3", isListening ? 0.2f : 0);
  }
  if (state == VoiceState::Idle) FadeTo(bubble.Get(), 0, fadeDuration);
}

void VoiceControlWidget::SetText(const std::string& text) {
  if (text.empty()) return;
  recognizedText->SetText(text);
  float width = std::clamp(recognizedText->PreferredWidth() + padding, minWidth, maxWidth);
  bubble->Host()->SetSize({width, bubble->Host()->Size().y});
  FadeTo(bubble.Get(), 1, fadeDuration);
}

void VoiceControlSideAnimationView::SetState(VoiceState state) { rightEdgeEffect->SetState(state); }

// ---- the menu

void VoiceControlToggle::OnStart() {
  auto* controller = GetController<VoiceController>();
  if (!controller) return OnAllowed(false);
  controller->VoiceControlToggled.Subscribe(this, &VoiceControlToggle::OnToggled);
  controller->RemoteConfigEnabledChanged.Subscribe(this, &VoiceControlToggle::OnAllowed);
  toggle->Changed.Subscribe(this, &VoiceControlToggle::OnSwitched);
  help->Clicked.Subscribe(this, [] { NeedController<VoiceControlPresenter>()->ShowTutorialPopup("manual"); });
  OnToggled(controller->IsVoiceControlEnabled());
  OnAllowed(controller->IsRemoteConfigEnabled());
}

void VoiceControlToggle::OnSwitched(bool on) {
  toggle->SetOnSilently(!on);
  NeedController<VoiceController>()->SetVoiceControlEnabled(on);
}

// ---- what can be said

void VoiceControlTutorialPopup::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  EnableButton(0, true);
  EnableButton(1, false);
  auto* controller = GetController<VoiceController>();
  for (int i = 0; i < std::ssize(items); ++i) {
    const Item& item = items[static_cast<size_t>(i)];
    Object* shown = i < list->ChildCount() ? list->ChildAt(i) : row.Build(list);
    std::vector<FormatValue> phrases;  // the casino may have sent other commands since the popup was last open
    for (VoiceAction action : item.Actions) phrases.emplace_back(controller->PhraseFor(action));
    shown->SetActive(
        std::ranges::none_of(item.Actions, [&](VoiceAction action) { return controller->PhraseFor(action).empty(); }));
    shown->NeedChild("Title")->Need<Text>()->SetTerm(item.TitleKey);
    shown->NeedChild("Description")->Need<Text>()->SetTerm(item.DescriptionKey);
    shown->NeedChild("Description")->Need<Text>()->SetParameters(phrases);
    shown->NeedChild("New")->SetActive(item.IsNew);
  }
}

}  // namespace features::voice
