#pragma once
#include <optional>
#include <string>

#include "engine/data/Field.h"
#include "engine/scene/World.h"
#include "features/inbox/Inbox.h"

namespace features::inbox {

// A message as it is read.
struct InboxFullItemData {
  std::string AudienceRange = field("audienceRange"), Category = field("category");
  std::string Title = field("title"), Message = field("message");
  std::string ImageUrl = field("imageUrl");  // a picture, or a film when it ends in ".mp4"
  std::string VideoPreviewImageUrl = field("videoPreviewImageUrl");
  std::string ButtonText = field("buttonText"), Action = field("action"), Target = field("target");
  bool ButtonHidden = field("buttonHidden");
  bool Deletable = field("deletable");  // by the player
};

struct InboxFullItemDataWrapper {
  int InBoxId = field("inBoxId"), TemplateId = field("templateId");
  std::string Time = field("created");
  std::optional<InboxFullItemData> Data = maybe("data");
};

}  // namespace features::inbox
