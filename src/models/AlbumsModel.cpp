#include "models/AlbumsModel.h"

namespace models {

void AlbumsModel::UpdateFromServerResponse(const std::string& json) {
  albumsBySlotId.clear();
  auto answer = Json::Parse(json).value_or(Json());
  for (AlbumData& album : ReadValue<std::vector<AlbumData>>(answer["albums"]))
    if (!album.GameServerId.empty()) albumsBySlotId[album.GameServerId] = album;
  ModelUpdated.Raise();
}

void AlbumsModel::UpdateByIdFromServerResponse(const std::string& json) {
  auto album = ReadRecord<AlbumData>(Json::Parse(json).value_or(Json::Object()));
  if (albumsBySlotId.contains(album.GameServerId)) albumsBySlotId.clear();
  if (!album.GameServerId.empty()) albumsBySlotId[album.GameServerId] = album;
  ModelUpdated.Raise();
}

void AlbumsModel::ResetModel() {
  albumsBySlotId.clear();
  ModelUpdated.Raise();
}

const CollectionData* AlbumsModel::GetCollectionData(const std::string& slotServerId, int collectionId) const {
  auto album = albumsBySlotId.find(slotServerId);
  if (album == albumsBySlotId.end()) return nullptr;
  auto found = std::ranges::find(album->second.Collections, collectionId, &CollectionData::CollectionId);
  return found == album->second.Collections.end() ? nullptr : &*found;
}

const CollectionData* AlbumsModel::GetLastActiveCollection(const std::string& slotServerId) const {
  auto album = albumsBySlotId.find(slotServerId);
  if (album == albumsBySlotId.end()) return nullptr;
  const auto& all = album->second.Collections;
  auto found = std::find_if(all.rbegin(), all.rend(), [](const auto& one) { return one.IsActive; });
  return found == all.rend() ? nullptr : &*found;
}

const CollectionBetFillRate* AlbumsModel::Level(const std::string& slotServerId, int collectionId, float bet) const {
  const CollectionData* collection = GetCollectionData(slotServerId, collectionId);
  if (!collection) return nullptr;
  for (const auto& level : collection->BetsFillRate)
    if (std::abs(level.Bet - bet) < 0.01f) return &level;
  return nullptr;
}

std::vector<int> AlbumsModel::GetOpenedCardsForBet(const std::string& slotServerId, int collectionId,
                                                   float currentBet) const {
  auto* level = Level(slotServerId, collectionId, currentBet);
  return level ? level->OpenedCards : std::vector<int>();
}

bool AlbumsModel::GetActivity(const std::string& slotServerId, int collectionId) const {
  auto* collection = GetCollectionData(slotServerId, collectionId);
  return collection && collection->IsActive;
}

std::string AlbumsModel::GetCollectionName(const std::string& slotServerId, int collectionId) const {
  auto* collection = GetCollectionData(slotServerId, collectionId);
  return collection ? collection->CollectionName : "";
}

int AlbumsModel::GetCollectionPuzzleCount(const std::string& slotServerId, int collectionId) const {
  auto* collection = GetCollectionData(slotServerId, collectionId);
  return collection ? collection->PuzzlesCount : -1;
}

bool AlbumsModel::IsCollectionFinished(const std::string& slotServerId, int collectionId, float currentBet) const {
  auto* level = Level(slotServerId, collectionId, currentBet);
  return level && level->IsCollectionFinished;
}

}  // namespace models
