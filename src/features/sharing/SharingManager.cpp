/*
 * Shares a content built from a template as a picture with texts, and runs the buttons that start
 * this. A caller has the content built by InitializeSharingContent, fills it, then calls Share,
 * which waits in a routine until the content is ready, captures it, destroys it and passes the
 * result to the native share. One content exists at a time, and a new one ends the sharing of the
 * one before. The functions at the end do these steps for big wins, predictions and other cards.
 */
#include "features/sharing/SharingManager.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/Features.h"
#include "core/market/CountryContainer.h"
#include "engine/base/Lists.h"
#include "engine/device/Display.h"
#include "engine/files/Files.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Stage.h"
#include "engine/ui/UIExtensions.h"
#include "features/sharing/BigWinSharingContent.h"
#include "play/interfaces/ITurboGameManager.h"
#include "services/overrides/SharingButtonBlockerShowManager.h"
#include "services/sharing/NativeShareHelper.h"
#include "slots/popups/BigWinConfig.h"

namespace features::sharing {
namespace {
const Component::Known<SharingContent> content;
const Component::Known<SharingManager> manager;
const Component::Known<SharingButton> button;
const Component::Known<ContentSharingButton> contentButton;
const Component::Known<BigWinSharingButton> bigWinButton;
const Component::Known<BigWinSharing> bigWin;
}  // namespace

// ---- pictures and texts

SharingContent* SharingManager::InitializeSharingContent(SharingDataType type) {
  // Stopped before the content goes, as the routine works on that same content.
  sharing.Stop();
  Clear();
  for (const Json& entry : FeatureEntries("sharing")) {
    if (entry["type"].Text() != NameOf(type)) continue;
    // Kept for the capture in CoShare, which happens later.
    size = entry.Has("size") ? ReadValue<Vec2>(entry["size"]) : Display::Shared().Size();
    shareContent = Template(entry["content"].Text()).Build<SharingContent>(nullptr);
    // The manager keeps hold of the content: the pointer is good until the next content is built
    // or the sharing is done.
    return shareContent;
  }
  MQLogger::LogError("nothing can be shared of the kind " + NameOf(type));
  return nullptr;
}

void SharingManager::Share(ShareButtonTarget target) {
  if (target != ShareButtonTarget::DevicesNative)
    return MQLogger::LogWarning("only the phone's own way of sharing is there");
  // Further presses while a sharing still waits are ignored, so one content is shared once.
  if (shareContent && !sharing.IsRunning()) sharing = CoShare();
}

Routine SharingManager::CoShare() {
  double end = Time().real + timeout;
  // Ends when the content is gone, ready, or late. With the default timeout of 10, a sharing begun
  // at 100 s gives up waiting after 110 s and goes on with the texts alone.
  co_await Until([this, end] { return !shareContent || shareContent->IsInitialized || Time().real > end; });
  if (!shareContent) co_return;
  co_await EndOfFrame();  // what was written last stands in its place
  // The texts are copied here because Clear destroys the content before they are shared. The file
  // stays empty unless a picture is saved below.
  NativeShareModel model{"", shareContent->ShareSubject, shareContent->ShareTitle, shareContent->ShareText};
  // A content that isn't ready is not photographed, as its code or picture may still be lacking.
  if (auto* canvas = shareContent->Get<Canvas>(); canvas && shareContent->IsInitialized) {
    std::filesystem::path file = CacheFolder() / "mqScreenshot.png";
    if (Stage::Current().Capture(canvas, size).Save(file)) model.imageFilePath = file;
  }
  Clear();
  NativeShareHelper::Share(model);
}

void SharingManager::Clear() {
  if (shareContent) shareContent->Host()->Destroy();
  shareContent = nullptr;
}

IPopup* SharingManager::ShareTextOnly(const std::string& title, const std::string& text, const std::string& subject) {
  return NativeShareHelper::Share({"", subject, title, text});
}

// ---- buttons

void SharingButton::OnStart() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &SharingButton::OnClick);
  // Switches off the whole object, which BigWinSharingButton::Show later takes as a reason not to
  // appear.
  if (!Contains(CountryContainer::Current().sharingOptions.availableTargets, target)) Host()->SetActive(false);
}

void SharingButton::OnClick() {
  // The click is reported even when no callback has been set.
  if (shareClickCallback) shareClickCallback(target);
  Analytic::Send({"mq_share_button_click", {{{"share_target", target}}}});
}

void ContentSharingButton::Show(std::function<void(ShareButtonTarget)> callback) {
  shareClickCallback = std::move(callback);
  SetActiveWithInteractable(Get<CanvasGroup>(), true);
}

void ContentSharingButton::Hide() { SetActiveWithInteractable(Get<CanvasGroup>(), false); }

void BigWinSharingButton::OnStart() {
  SharingButton::OnStart();
  SetActiveWithInteractable(group, false);
}

void BigWinSharingButton::Show(std::function<void(ShareButtonTarget)> callback) {
  auto* blocker = GetController<SharingButtonBlockerShowManager>();
  auto* turbo = FindController<ITurboGameManager>();
  // A blocker that isn't there forbids nothing. The object is inactive when OnStart found that the
  // market lacks this target.
  bool isAllowed = CountryContainer::Current().sharingOptions.isBigWinSharingEnabled && !IsDemo() &&
                   (!blocker || blocker->CanShowSharingButton()) && Host()->IsActive();
  if (!isAllowed || (turbo && turbo->IsOthersReplay())) return;
  shareClickCallback = std::move(callback);
  // Set before the routine starts, since Hide does nothing without it.
  isShowing = true;
  auto* remote = GetController<slots::BigWinRemoteConfig>();
  // Stays for the configured delay, or 3 seconds without a configuration.
  showing = CoShow(remote && remote->BigWinRemoteConfigData ? remote->BigWinRemoteConfigData->SharingButtonDelay : 3);
}

Routine BigWinSharingButton::CoShow(float seconds) {
  SetActiveWithInteractable(group, true);
  // Starts from the hidden place each time, and changes x alone: by default from 150 to -93.
  Host()->SetPosition({hidden, Host()->Rect().position.y});
  co_await MoveXTo(Host(), shown, 0.5f).SetEase(Ease::OutCubic);
  co_await Seconds(seconds);
  Hide();
}

void BigWinSharingButton::Hide() {
  // Once the button is gone, a further call does nothing, such as the one that ends CoShow.
  if (!isShowing) return;
  // Takes no more clicks while it slides out, though ShareButtonIsShowing stays true until the
  // slide is over.
  group->SetInteractable(false);
  MoveXTo(Host(), hidden, 0.2f).SetEase(Ease::InQuad).OnComplete([this] {
    SetActiveWithInteractable(group, false);
    isShowing = false;
  });
}

// ---- a big win, a prediction, or another card

namespace {
// Nothing is shared when the manager is missing, no entry fits the type, or the template's content
// is not a BigWinSharingContent. Filling comes before Share, so that the routine finds the values
// in place.
void Share(SharingDataType type, ShareButtonTarget target, const std::function<void(BigWinSharingContent&)>& fill) {
  auto* sharing = GetController<SharingManager>();
  auto* content = sharing ? dynamic_cast<BigWinSharingContent*>(sharing->InitializeSharingContent(type)) : nullptr;
  if (!content) return;
  fill(*content);
  sharing->Share(target);
}
}  // namespace

void ShareCard(SharingDataType type, ShareButtonTarget target, const SharedCard& card) {
  // The card can be captured by reference, because fill runs before Share returns and isn't kept.
  Share(type, target, [&](BigWinSharingContent& content) { content.Show(card); });
}

void BigWinSharing::ShareBigWin(Decimal win, ShareButtonTarget target) {
  Share(SharingDataType::BigWin, target, [=](BigWinSharingContent& content) { content.SetWinningValue(win); });
}

void BigWinSharing::SharePrediction(const std::string& picture, const std::string& prediction,
                                    ShareButtonTarget target) {
  Share(SharingDataType::Prediction, target,
        [&](BigWinSharingContent& content) { content.SetPrediction(picture, prediction); });
}

}  // namespace features::sharing
