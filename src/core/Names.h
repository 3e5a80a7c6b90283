#pragma once
#include <span>

#include "engine/base/Enum.h"

// The enumerations that everybody hands on and few name a member of. Headers include this; who says `PageId::Profile`
// includes core/names/PageId.h. So a new member compiles only them.
#define DECLARED_ENUM(Type) \
  enum class Type : int;    \
  std::span<const engine::EnumName<Type>> NamesOf(Type);

// Their members, each in its own header; core/Names.cpp makes the names of them.
#define MEMBERS_OF(Type, ...)            \
  enum class Type : int { __VA_ARGS__ }; \
  constexpr std::string_view membersOf##Type = #__VA_ARGS__;

namespace core {

DECLARED_ENUM(GameName)
DECLARED_ENUM(PageId)
DECLARED_ENUM(RemoteConfigParam)
DECLARED_ENUM(SubPageId)

// `GameName::Undefined`. No page is `PageId{}`.
constexpr GameName noGame{-1};

}  // namespace core
