#pragma once

namespace core {

struct PiggyBankEvent {};  // the player has a piggy bank now

}  // namespace core
