/*
 * Sends the player's save files and preferences to one configured address, after he has agreed.
 * Initialize has to come first, as it sets the windows manager and the address; Ask puts the
 * question, and Begin writes out what is pending, gathers the files and starts Send. Send is a
 * routine that runs over many frames, with one PUT request for each file and one window for their
 * joint progress. Ask does nothing while the address is empty or _isRunning is set.
 */
#include "menus/support/support_upload.h"

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "engine/device/address.h"
#include "engine/device/folders.h"
#include "engine/device/http_client.h"
#include "engine/device/preferences.h"
#include "menus/support/progress_windows.h"
#include "puzzle/save/db_provider.h"
#include "puzzle/save/i_save_manager.h"
#include "services/session/lumo_app_controller.h"
#include "ui/kit/lumo_popup_controller.h"

namespace menus {
namespace {

using core::Service;
using engine::HttpRequest;

// Set on each request by itself, not on the upload as a whole.
constexpr double TimeoutSeconds = 60;

// Nobody between here and there may read it.
bool IsSafe(const std::string& address) {
  // An address that yields no host is refused. A scheme other than https passes only where the
  // host is this machine, since nothing then travels over a network.
  const auto host = engine::WebHostOf(address);
  return host && (host->Scheme == "https" || host->IsThisMachine());
}

std::filesystem::path CopyFolder() { return engine::Folders::Get().Cache / "support"; }

// The database as it is now, whatever part of it stands in files beside it.
std::filesystem::path CopyDatabase() {
  auto& database = Service<puzzle::DbProvider>();
  const std::filesystem::path copy = CopyFolder() / puzzle::DbConstants::DbEngineName;
  std::error_code error;
  std::filesystem::create_directories(CopyFolder(), error);
  // VACUUM INTO fails if its target already holds something, so a copy left by an earlier upload
  // has to go first.
  std::filesystem::remove(copy, error);
  // Without an initialized database nothing is written. The path is returned all the same, and
  // FindFiles drops it because no file lies there.
  if (database.Initialized())
    database.DoCommand(
        [&](puzzle::DbConnection& db) { db.Execute("VACUUM INTO ?", copy.string()); });
  return copy;
}

}  // namespace

void SupportUpload::Initialize(ui::IWindowsManager& windows, std::string address) {
  _windows = &windows;
  _address = std::move(address);
  if (!_address.empty() && !IsSafe(_address)) {
    engine::LogWarning("Not used for support, since others could read it: " + _address);
    _address.clear();
  }
  // Send appends bare file names, so a folder "in" has to become "in/". An empty address stays
  // empty, because Ask takes that as switched off.
  if (!_address.empty() && !_address.ends_with('/')) _address += '/';
}

// The back key and Return mean the first button, too.
void SupportUpload::Ask() {
  if (_address.empty() || _isRunning) return;
  const auto close = [this] { _windows->Back(); };
  const auto send = [this] {
    // Back comes before Begin, so that it closes the question and not the progress window that
    // Send opens.
    _windows->Back();
    Begin();
  };
  _windows->Open<ui::LumoPopupController>(ui::LumoPopupData{"upload_question_title",
                                                            "upload_question_text",
                                                            puzzle::WindowsId::UploadQuestion,
                                                            {"common_cancel", close},
                                                            {{"upload_question_send", send}}},
                                          true);
}

void SupportUpload::Begin() {
  // What is still only in memory has to be on disk before FindFiles copies the database and Send
  // measures the files.
  Service<puzzle::ISaveManager>().Flush();
  engine::Preferences::Get().Save();
  if (std::vector<File> files = FindFiles(); !files.empty()) Start(Send(std::move(files)));
}

std::vector<SupportUpload::File> SupportUpload::FindFiles() const {
  using namespace puzzle::DbConstants;
  const std::filesystem::path folder = engine::Folders::Get().Persistent;
  // The name is what follows the address in the request. Only the database is sent from a copy,
  // which is made while this list is built; the others are read where they lie.
  std::vector<File> files{{folder / BackupDbName, BackupDbName},
                          {CopyDatabase(), DbEngineName},
                          {folder / DbNativeName, DbNativeName},
                          {folder / "preferences.json", "preferences.json"}};
  for (const char* name : EarlierSettings) files.push_back({folder / name, name});
  // Files that do not exist are dropped here, because file_size in Send throws for a missing one.
  // With an error code given, the check itself does not throw.
  std::erase_if(files, [](const File& file) {
    std::error_code error;
    return !std::filesystem::is_regular_file(file.Path, error);
  });
  return files;
}

engine::Routine SupportUpload::Send(std::vector<File> files) {
  // Set before the first wait and cleared after the window is gone, so that Ask stays shut through
  // the frames between.
  _isRunning = true;
  auto& app = Service<services::ILumoAppController>();
  std::vector<std::pair<HttpRequest, double>> requests;  // with their sizes
  double total = 0;
  for (const File& file : files) {
    const auto size = std::filesystem::file_size(file.Path);
    HttpRequest request(engine::HttpMethod::Put, _address + file.Name);
    request.SetTimeout(TimeoutSeconds);
    request.BindToHost();
    request.SetHeader("x-lumo-kaid", app.Kaid());
    request.SetHeader("x-lumo-kuid", app.Kuid());
    request.SetHeader("x-lumo-file-size", std::to_string(size));
    request.SetBodyFile(file.Path);
    request.Send();
    requests.emplace_back(std::move(request), static_cast<double>(size));
    total += static_cast<double>(size);
  }

  // Null if the window opened is not of this type; the upload then goes on without showing its
  // progress.
  const auto window = engine::Ref(
      dynamic_cast<UploadFileWindowController*>(_windows->Open<UploadFileWindowController>()));
  for (bool isDone = false; !isDone;) {
    isDone = true;
    double sent = 0;
    for (const auto& [request, size] : requests) {
      isDone = isDone && request.IsDone();
      // Weighted by size: with files of 300 and 100 bytes, the first half sent and the second
      // done, 250 of 400 bytes make 0.625. A request that is done counts in full even if it
      // failed, since errors are looked at only after the loop.
      sent += request.IsDone() ? size : request.UploadProgress() * size;
    }
    if (window) window->UpdateValue(static_cast<float>(sent / total));
    co_await engine::NextFrame();
  }
  for (const auto& [request, size] : requests)
    if (request.HasError()) engine::LogWarning("Not sent to support: " + request.Error());
  std::error_code error;
  // The folder may go only now that the requests are done, since the body of one of them is a file
  // in it.
  std::filesystem::remove_all(CopyFolder(), error);

  // A window does not close while it is still on its way in.
  while (_windows->IsOpened<UploadFileWindowController>()) {
    _windows->Close<UploadFileWindowController>();
    co_await engine::NextFrame();
  }
  _isRunning = false;
}

}  // namespace menus
