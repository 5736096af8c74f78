/*
 * Holds the user token, the merged answer of the service and the last request in memory, and the
 * methods here write their changes through to storage. The constructor reads the three back,
 * Update merges a reply into the answer, and Clear drops them both in memory and in storage.
 */
#include "tournaments/league/tournaments_manager_data.h"

namespace tournaments {
namespace {

constexpr const char* ResponseKey = "TournamentsSingleRequest";
constexpr const char* LastRequestKey = "TournamentsSingleRequestInfo";

template <class T>
std::optional<T> ReadKey(const core::IDataProvider& data, const char* key) {
  T value;
  return data.Read(key, value) == core::Stored::Value ? std::optional(std::move(value))
                                                      : std::nullopt;
}

}  // namespace

TournamentsManagerData::TournamentsManagerData(core::IDataProvider& data)
    : _data(data),
      _userToken(data.GetValue<std::string>(UserTokenKey)),
      _response(ReadKey<BackendSingleResponse>(data, ResponseKey)),
      _lastRequest(ReadKey<LastRequestData>(data, LastRequestKey)) {
  // An answer that is absent or not whole takes the last request with it. LastRequest() is then
  // null, and the next request describes the player from the start.
  if (_response && _response->IsWhole()) return;
  // The service must not think that it is here.
  _response.reset();
  _lastRequest.reset();
}

void TournamentsManagerData::SetUserToken(const std::string& token) {
  _userToken = token;
  _data.SetValue(UserTokenKey, token);
}

void TournamentsManagerData::Update(const BackendSingleResponse& reply) {
  if (!_response) _response.emplace();
  _response->Merge(reply);
  _response->IsUpdatedFromServer = true;
  Save();
}

void TournamentsManagerData::ClearResult() {
  if (!_response || !_response->tournament_result) return;
  _response->tournament_result.reset();
  Save();
  _data.ForceSave();
}

// The answer must exist here: Update makes one first, and ClearResult returns early without one.
void TournamentsManagerData::Save() { _data.SetValue(ResponseKey, *_response); }

void TournamentsManagerData::SetLastRequest(LastRequestData request) {
  _lastRequest = std::move(request);
  _data.SetValue(LastRequestKey, *_lastRequest);
}

void TournamentsManagerData::Clear() {
  _userToken.clear();
  _response.reset();
  _lastRequest.reset();
  for (const char* key : {UserTokenKey, ResponseKey, LastRequestKey}) _data.Delete(key);
  _data.ForceSave();
}

}  // namespace tournaments
