#include "slots/popups/WinWords.h"

#include <array>

#include "slots/game/SlotDataStorage.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

struct Words {
  std::string_view own, others;
};
constexpr std::array<Words, 4> words = {{{"Slot_YouHaveWon", "Slot_Won"},
                                         {"Slot_RespinsWon", "Slot_RespinsHaveWon"},
                                         {"Slot_Collect", "Slot_WatchOn"},
                                         {"Slot_JackpotYours", "Slot_JackpotIsWon"}}};

}  // namespace

std::string_view WinWord(const SlotView* view, std::string_view term) {
  const bool isOwn = !view || !view->DataStorage() || view->DataStorage()->IsOwnPlay();
  for (const Words& one : words)
    if (term == one.own || term == one.others) return isOwn ? one.own : one.others;
  return term;
}

}  // namespace slots
