/*
 * Defines NamesOf for the four enumerations, from the member text beside each one.
 */
#include "core/Names.h"

#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"

// The argument only picks the overload. The static list is read once and lives on, so the returned
// span stays valid.
#define NAMES_OF(Type)                                                      \
  std::span<const engine::EnumName<Type>> NamesOf(Type) {                   \
    static const auto names = engine::ReadEnumNames<Type>(membersOf##Type); \
    return names;                                                           \
  }

namespace core {

NAMES_OF(GameName)
NAMES_OF(PageId)
NAMES_OF(RemoteConfigParam)
NAMES_OF(SubPageId)

}  // namespace core
