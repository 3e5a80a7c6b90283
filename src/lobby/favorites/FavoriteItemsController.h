#pragma once
#include <map>
#include <string>
#include <vector>

#include "api/ReqEvtArgs.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "engine/motion/Tween.h"

namespace lobby {

// The player's favourite games. A change shows at once, and the casino hears of it. Its request only says "the other
// way round": so there is one at a time for each game, and only while both sides differ. When its answer gets lost, the
// casino's list is read before anything is switched again.
class FavoriteItemsController : public Manager {
 public:
  void SetCachedFavoritePool(const std::vector<std::string>& names);  // as the casino knows them, by their pages
  void AddItem(PageId page);
  void RemoveItem(PageId page);
  bool IsFavoriteTile(PageId page) const;
  const std::vector<PageId>& GetFavoriteTiles() const { return cachedFavoritePool; }
  Event<> Changed;
  static bool IsOffered();  // the casino keeps favourites for this player

  void OnCreate() override;

 private:
  void SendFavouriteStateChange(PageId page);
  static void Report(PageId page, bool isFavourite);  // what the casino took
  void OnAnswered(PageId page, const ReqEvtArgs& answer);
  void Forget();
  void AskForList();

  struct Confirmed {
    bool isFavourite;
    double at;  // on the real clock
  };
  std::map<PageId, Confirmed> confirmed;  // lists that were asked for before it may still be on their way
  std::vector<PageId> unsure;             // whose last answer got lost
  std::vector<PageId> cachedFavoritePool, knownToServer, underway;
  Tween nextTry;
  float pause = 0;                                           // before the list is asked for: the first time at once
  static constexpr float firstPause = 5, longestPause = 60;  // seconds, while the casino can't store what he wishes
};

}  // namespace lobby
