#pragma once
#include <filesystem>
#include <string>

#include "core/storage/data_provider.h"
#include "puzzle/save/db_provider.h"
#include "services/session/lumo_app_controller.h"

namespace migration {

// What a module takes over itself, right before it is made; once after each import.
class ModuleMigration {
 public:
  struct Services {
    core::IDataProvider& Data;
    services::ILumoAppController& App;
    puzzle::DbProvider& Db;
  };
  // The files with settings lie in the folder.
  ModuleMigration(std::filesystem::path folder, const Services& services)
      : _folder(std::move(folder)), _services(services) {}
  virtual ~ModuleMigration() = default;

 protected:
  // When it fails, the next start tries again.
  void MigrateOnce(const char* stateKey, int stage);
  virtual void Migrate() = 0;

  const std::filesystem::path _folder;
  Services _services;
  std::string _issue;  // what there is to report
};

}  // namespace migration
