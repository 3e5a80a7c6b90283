/*
 * Holds the size limits for pictures, by quality variant and by single sprite, as plain data
 * filled through field(). SetupQuality does nothing and SetSpriteMaxSize returns false, so neither
 * alters the lists after they are loaded.
 */
#pragma once
#include "engine/data/Field.h"

namespace shell {

NAMED_ENUM(QualityId, master = 0, lite = 1)
NAMED_ENUM(MaxSZ, ms_2048 = 2048, ms_1024 = 1024, ms_512 = 512, ms_256 = 256, ms_128 = 128, ms_64 = 64, ms_32 = 32)

struct QualityVariant {
  QualityId Id = field("Id", QualityId::master);
  // An entry that names no size gets 2048, the largest value of MaxSZ and the same number as
  // defaultMaxSize.
  MaxSZ DefaultSmallMaxSize = field("DefaultSmallMaxSize", MaxSZ::ms_2048);
  MaxSZ DefaultBigMaxSize = field("DefaultBigMaxSize", MaxSZ::ms_2048);
  std::string Description = field("Description"), AtlasNamePart = field("AtlasNamePart");
};

struct QualityMaxSizeSpecial {
  std::string SpriteName = field("SpriteName");
  // Without sizes of its own, a sprite listed here gets 512 for HD and 128 for Lite, a quarter of
  // the edge.
  MaxSZ SpriteMaxSizeHD = field("SpriteMaxSizeHD", MaxSZ::ms_512),
        SpriteMaxSizeLite = field("SpriteMaxSizeLite", MaxSZ::ms_128);
};

// How large pictures may be in each kind of build. Whoever prepares the pictures reads it; a running client changes
// none.
class QualityConfig {
 public:
  static constexpr int defaultMaxSize = 2048;
  std::vector<QualityVariant> qualityData = field("qualityData");
  std::vector<std::string> spritesDefaultSmall = field("spritesDefaultSmall"),
                           spritesDefaultBig = field("spritesDefaultBig");
  std::vector<QualityMaxSizeSpecial> spritesSpecial = field("spritesSpecial");

  void SetupQuality(QualityId) {}
  bool SetSpriteMaxSize(const std::string&, MaxSZ) { return false; }
};

}  // namespace shell
