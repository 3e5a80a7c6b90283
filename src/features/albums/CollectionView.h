#pragma once
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/albums/Albums.h"
#include "features/sharing/SharingManager.h"

namespace features::albums {

// A picture in pieces. The casino knows it by its number.
struct CollectionConfig {
  int CollectionId = field("collectionId"), CardsCount = field("cardsCount", 6);
  std::string CollectionIcon = field("collectionIcon"), Title = field("title");  // a picture and a term
};
struct AlbumConfig {
  GameName Name = field("gameName", noGame);
  std::vector<CollectionConfig> Collections = field("collections");
};
struct AlbumsConfig {
  std::vector<AlbumConfig> Albums = field("albums");
  const AlbumConfig* GetCurrentAlbum(GameName game) const;
};

// The page of a collection: its picture below covers, one a piece; who has the piece sees what lies below. "cards": the
// covers, in sets of so many, the fewest first: a picture of five pieces shows five of the first set;
// "winFrame": of a whole picture.
class CollectionView : public Component {
 public:
  void SetConfig(const CollectionConfig& collection);
  void Init(const std::vector<int>& openCardsIds, int pieces, bool isCollectionFinished);  // of `pieces` by the casino
  const CollectionConfig& Config() const { return config; }
  sharing::ContentSharingButton* ShareButton() const { return shareButton; }

 private:
  std::vector<std::vector<Ref<Object>>> cards = field("cards");
  Ref<Image> collectionImage = field("collectionImage");
  Ref<Text> collectionNameText = field("collectionNameText");
  Ref<Object> baseFrame = field("baseFrame"), winFrame = field("winFrame");
  Ref<sharing::ContentSharingButton> shareButton = field("shareButton");
  CollectionConfig config = Default<CollectionConfig>();
};

}  // namespace features::albums
