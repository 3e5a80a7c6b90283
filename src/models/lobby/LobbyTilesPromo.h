/*
 * Reads a lobby promotion from JSON, with an optional page description nested in it, and compares
 * two promotions by what they show and where they lead.
 */
#pragma once
#include <optional>
#include <string>

#include "engine/data/Field.h"

namespace models {

// The promotion above the games.
struct LobbyTilesPromo {
  struct PageConfigData {
    std::string Image = field("image"), Title = field("title"), TextId = field("textId");
    std::string ButtonTextId = field("buttonTextId"), Action = field("action"), Target = field("target");
  };
  std::string Action = field("action");  // "URL", "PAGE" or "PROMO_PAGE"
  std::string FullImageUrl = field("fullImageUrl");
  std::string HalfImageUrl = field("halfImageUrl");
  std::string Target = field("target");
  bool Visible = field("visible");
  std::optional<PageConfigData> PageConfig = maybe("pageConfig");

  // PageConfig takes no part: two promotions that differ only in its title or image count as the
  // same.
  bool Shows(const LobbyTilesPromo& other) const {  // the same
    return Visible == other.Visible && Action == other.Action && Target == other.Target &&
           FullImageUrl == other.FullImageUrl && HalfImageUrl == other.HalfImageUrl;
  }
};

}  // namespace models
