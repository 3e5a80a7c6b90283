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
  Init({}, config.CardsCount, false);
}

void CollectionView::Init(const std::vector<int>& openCardsIds, int pieces, bool isCollectionFinished) {
  int all = pieces > 0 ? pieces : config.CardsCount;
  auto fitting = std::ranges::find_if(cards, [all](const auto& covers) { return std::ssize(covers) >= all; });
  if (fitting == cards.end() && !cards.empty()) --fitting;
  for (auto covers = cards.begin(); covers != cards.end(); ++covers)
    for (int i = 0; i < std::ssize(*covers); ++i)
      (*covers)[i]->SetActive(covers == fitting && i < all && !isCollectionFinished && !Contains(openCardsIds, i));
  baseFrame->SetActive(!isCollectionFinished);
  winFrame->SetActive(isCollectionFinished);
}

}  // namespace features::albums
