#include "services/push/DataPushBlockerManager.h"

namespace services {

const Component::Known<DataPushBlockerManager> known;

}  // namespace services
