#pragma once
#include "api/RequestInfo.h"
#include "core/ModelEvents.h"

namespace models {

// What the model store asks of a model. Every answer of the casino is offered to every model; each takes what concerns
// it, and announces only what changed.
class IParsable : public virtual ModelEvents {
 public:
  virtual ~IParsable() = default;
  virtual void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) = 0;
  virtual void UpdateModel() {}          // looks again at what it rests on, or announces what it holds
  virtual void ResetModel() = 0;         // the player signed out
  virtual void ResetAllListeners() = 0;  // the scenes are built again: their subscribers go
};

}  // namespace models
