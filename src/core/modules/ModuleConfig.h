/*
 * Describes modules, their assets and dependencies, and lists which modules are enabled.
 * ModuleStatusConfig points to ModuleConfig assets, which point to each other through
 * Dependencies.
 */
#pragma once
#include "engine/data/Field.h"

namespace core {

// Two entries are equal only when all five strings match.
struct ModuleAssetEntry {
  std::string Name = field("Name"), Group = field("Group"), Labels = field("Labels");
  std::string Path = field("Path"), GUID = field("GUID");
  friend bool operator==(const ModuleAssetEntry&, const ModuleAssetEntry&) = default;
};

// A feature or game as the tools that assemble a build see it. Nothing reads it while the client runs.
struct ModuleConfig {
  std::string Name = field("m_name"), Path = field("m_path");
  std::string Author = field("m_author"), Description = field("m_description");
  std::vector<Asset<ModuleConfig>> Dependencies = field("m_dependencies");
  std::vector<std::string> DefinesEnabled = field("m_ifModuleEnabledDefines");
  std::vector<std::string> DefinesDisabled = field("m_ifModuleDisabledDefines");
  std::vector<ModuleAssetEntry> AssetEntries = field("m_assetEntries");

  // Replaces the whole entry list instead of adding to it; author, description, dependencies and
  // defines stay untouched.
  void Set(std::string name, std::string path, std::vector<ModuleAssetEntry> entries) {
    Name = std::move(name), Path = std::move(path), AssetEntries = std::move(entries);
  }
  void AddDependencies(const Asset<ModuleConfig>& other) {
    // Adding a dependency twice keeps one, in its first place.
    if (std::ranges::find(Dependencies, other) == Dependencies.end()) Dependencies.push_back(other);
  }
  // Removing one that isn't listed changes nothing.
  void RemoveDependencies(const Asset<ModuleConfig>& other) { std::erase(Dependencies, other); }
};

// Which modules a build has.
struct ModuleStatusConfig {
  struct Configs {
    Asset<ModuleConfig> Module = field("Module");
    bool IsEnabled = field("IsEnabled");
  };
  std::vector<Configs> ConfigsList = field("ConfigsList");
};

}  // namespace core
