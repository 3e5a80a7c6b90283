#include "features/albums/CollectionView.h"

#include "engine/base/Lists.h"

namespace features::albums {
namespace {
const Component::Known<CollectionView> known;
}

const AlbumConfig* AlbumsConfig::GetCurrentAlbum(GameName game) const {
  auto found = std::ranges::find(Albums, game, &AlbumConfig::Name);
  return found == Albums.end() ? nullptr : &*found;
}

void CollectionView::SetConfig(const CollectionConfig& collection) {
  config = collection;
  collectionImage->SetPictureName(config.CollectionIcon);
  collectionNameText->SetTerm(config.Title);
  Init({}, false);
}

void CollectionView::Init(const std::vector<int>& openCardsIds, bool isCollectionFinished) {
  int opened = 0;
  for (int i = 0; i < static_cast<int>(cards.size()); ++i) {
    bool isOpen = i < config.CardsCount && Contains(openCardsIds, i);
    cards[i]->SetActive(!isOpen);
    opened += isOpen;
  }
  progress->SetTerm(isCollectionFinished ? "Album_Finished" : "Album_Progress");
  progress->SetParameters({opened, config.CardsCount});
  baseFrame->SetActive(!isCollectionFinished);
  winFrame->SetActive(isCollectionFinished);
}

}  // namespace features::albums
