#pragma once
#include "core/ControllersManager.h"
#include "models/GameData.h"

// What a client that ends takes with it. What it has stored on the phone is there at the next start.
inline void EndClient() {
  core::ControllersManager::Instance().RemoveAllControllers();
  models::GameData::Instance().ResetModels();
  models::GameData::Instance().ResetAllModelsListeners();
}
