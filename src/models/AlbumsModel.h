/*
 * Declares a store of albums that is filled through its two update methods and read by slot and
 * collection id. Opened cards and completion also depend on the bet. Readers can't tell from false
 * or an empty result whether the album is missing.
 */
#pragma once
#include <map>
#include <string>
#include <vector>

#include "models/IParsable.h"
#include "models/albums/AlbumData.h"

namespace models {

// The albums of the slots, by the slot's server id. Their own requests bring them.
class AlbumsModel : public Owner, public IParsable {
 public:
  void UpdateFromServerResponse(const std::string& json);      // all albums
  void UpdateByIdFromServerResponse(const std::string& json);  // one slot's

  // Null when unknown. The pointer leads into the stored album, so don't keep it past the next
  // update or reset.
  const CollectionData* GetCollectionData(const std::string& slotServerId, int collectionId) const;
  std::vector<int> GetOpenedCardsForBet(const std::string& slotServerId, int collectionId, Decimal currentBet) const;
  bool GetActivity(const std::string& slotServerId, int collectionId) const;
  std::string GetCollectionName(const std::string& slotServerId, int collectionId) const;
  int GetCollectionPuzzleCount(const std::string& slotServerId, int collectionId) const;  // -1 when unknown
  bool IsCollectionFinished(const std::string& slotServerId, int collectionId, Decimal currentBet) const;

  // Ignores the answers that are offered to every model.
  void Parse(const ReqEvtArgs&, const RequestInfo&) override {}
  void ResetModel() override;
  void ResetAllListeners() override { ModelUpdated.Clear(); }

 private:
  void Keep(AlbumData album);
  const CollectionBetFillRate* Level(const std::string& slotServerId, int collectionId, Decimal bet) const;
  std::map<std::string, AlbumData> albumsBySlotId;
};

}  // namespace models
