#include "services/push/DataPushBlockerManager.h"

namespace services {

const Component::Known<DataPushBlockerManager> known("DataPushBlockerManager");

}  // namespace services
