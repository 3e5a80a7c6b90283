#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "features/inbox/InboxFullItemData.h"
#include "features/inbox/InboxPage.h"
#include "features/inbox/InboxVideoUIAnimator.h"
#include "services/video/VideoPlayerManager.h"
#include "shell/loading/LoadingContent.h"
#include "shell/toppanel/InnerSubPage.h"

namespace features::inbox {

// The words of a message: a tap on a link opens it, if it is a web page. Data: "text".
class InboxLinkHandler : public Component, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent& event) override;
};

// One message, whole: a picture or a film above it, a button that leads on, and for the highest status the way to a
// person. "film": a VideoPlayerManager.
class InboxMessagePage : public InnerSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;  // an InboxItemData
  void Deactivate() override;
  void FollowButton();
  void AskToRemove();

 private:
  void Ask();
  void SetData(const InboxFullItemDataWrapper& full);
  void ShowHeader();
  void ShowPicture(const std::string& url);
  void Remove(int id);
  void OnVideoPrepared();
  void OnVideoLoadError();
  Routine CoShowTooltip();

  Ref<LoadingContent> loadingContent = field("loadingContent");
  Ref<Text> title = field("title"), body = field("body"), date = field("date");
  Ref<Image> picture = field("picture");
  Ref<VideoPlayerManager> film = field("film");
  Ref<Object> videoFrame = field("videoFrame"), noVideo = field("noVideo"), contacts = field("contacts");
  Ref<CanvasGroup> videoHint = field("videoHint");
  Ref<InboxVideoUIAnimator> fullSize = field("fullSize");
  Ref<Button> button = field("button"), remove = field("remove");
  std::optional<InboxItemData> shown;
  std::optional<InboxFullItemData> data;
  Question question{this}, removing{this};
  Routine hinting;
  int visit = 0;  // pictures of an earlier one no longer count
};

}  // namespace features::inbox
