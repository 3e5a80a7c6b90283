#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "features/jackpots/Jackpots.h"

namespace features::jackpots {

// The places of a winning code are its registers: -2 and -1 are the two digits in front, 0 and on the others. In a text
// the digit of a register stands two places further.
constexpr int firstRegister = -2;
int RegistersEnd(const std::string& code);      // behind the last one
int DigitAt(const std::string& code, int reg);  // 0 for what is none

// Which digits of a draw the player has seen already. It is kept in the profile at the casino, for the last three
// tours: {"datas":[{"tourId":12,"data":{"shownRegisters":[-2,-1,0]}}]}
class JackpotShownRegistersDistributor : public Owner {
 public:
  void Update(const std::string& containerJson);
  bool HasRegisterShown(int tourId, int reg) const;
  bool IsFull(int tourId, const std::string& code) const;
  void AddRegister(int tourId, int reg);

  Event<const std::string&> ContainerChanged;  // to be stored

 private:
  std::map<int, std::vector<int>> tours;
};

std::string RomanText(int number);  // of a tour; digits where there is no such numeral

}  // namespace features::jackpots
