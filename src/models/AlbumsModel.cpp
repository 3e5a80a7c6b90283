/*
 * Holds the albums by slot and answers questions about their collections. Both update methods read
 * JSON, pass each album through Keep and raise ModelUpdated once at the end. The getters go
 * through GetCollectionData, or through Level where the bet matters too, and turn a missing entry
 * into a plain default.
 */
#include "models/AlbumsModel.h"

#include "core/Amounts.h"

namespace models {

void AlbumsModel::UpdateFromServerResponse(const std::string& json) {
  auto answer = Json::Parse(json);
  // An answer that can't be read leaves the held albums as they are, and nobody is told.
  if (!answer || !(*answer)["albums"].IsArray()) return;
  // The full list replaces everything: a slot that it leaves out has no album afterwards.
  albumsBySlotId.clear();
  for (AlbumData& album : ReadValue<std::vector<AlbumData>>((*answer)["albums"])) Keep(std::move(album));
  ModelUpdated.Raise();
}

void AlbumsModel::UpdateByIdFromServerResponse(const std::string& json) {
  auto answer = Json::Parse(json);
  if (!answer || !answer->IsObject()) return;
  Keep(ReadRecord<AlbumData>(*answer));
  ModelUpdated.Raise();
}

void AlbumsModel::Keep(AlbumData album) {
  std::string slot = album.GameServerId;
  // An album without a slot id is dropped; one for a known slot replaces the former as a whole,
  // its collections included.
  if (!slot.empty()) albumsBySlotId[slot] = std::move(album);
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

const CollectionBetFillRate* AlbumsModel::Level(const std::string& slotServerId, int collectionId, Decimal bet) const {
  const CollectionData* collection = GetCollectionData(slotServerId, collectionId);
  if (!collection) return nullptr;
  for (const auto& level : collection->BetsFillRate)
    if (IsNear(level.Bet, bet, 0.01)) return &level;
  return nullptr;
}

std::vector<int> AlbumsModel::GetOpenedCardsForBet(const std::string& slotServerId, int collectionId,
                                                   Decimal currentBet) const {
  auto* level = Level(slotServerId, collectionId, currentBet);
  // Empty for an unknown slot, collection or bet, just as for a level with no card opened yet.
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

bool AlbumsModel::IsCollectionFinished(const std::string& slotServerId, int collectionId, Decimal currentBet) const {
  auto* level = Level(slotServerId, collectionId, currentBet);
  // An unknown level counts as not finished.
  return level && level->IsCollectionFinished;
}

}  // namespace models
