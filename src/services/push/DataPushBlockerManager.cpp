#include "services/push/DataPushBlockerManager.h"

#include "core/ControllersManager.h"

namespace services {

const Component::Known<DataPushBlockerManager> known("DataPushBlockerManager");

void DataPushBlockerManager::OnCreate() { ControllersManager::Instance().AddController(this); }

}  // namespace services
