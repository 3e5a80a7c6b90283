/*
 * Words the warning about a mismatched type, under the place of the reader rather than its own.
 */
#include "engine/base/Param.h"

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

namespace engine {

void Param::TellOther(const std::type_info& wanted, Place place) const {
  MQLogger::LogWarning("a " + TypeName(value.type()) + " was handed over where a " + TypeName(wanted) + " is read",
                       place);
}

}  // namespace engine
