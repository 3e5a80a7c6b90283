#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"
#include "engine/scene/World.h"

namespace models {

// A message as the list shows it.
struct InboxItemData {
  int Id = field("inBoxId");
  int Template = field("templateId");
  std::string Category = field("category"), Title = field("title"), Description = field("description");
  bool IsOpened = field("opened"), IsPinned = field("pinned");
  std::string Time = field("created");
  std::string Type = field("audienceRange");  // "DIAMOND": for the highest VIP status
  int Count = 0;                              // its place in the loaded list
};

struct InboxItemDataWrapper {
  int LastRecordIndex = field("lastRecordIndex");  // the next page begins behind it
  std::vector<InboxItemData> Messages = field("messages");
  bool HasNext = field("hasNext");
};

}  // namespace models
