#pragma once
#include "core/storage/data_provider.h"
#include "tournaments/league/tournaments_response.h"

namespace tournaments {

// Whether the player knows how tournaments are played.
inline constexpr const char* TutorialShownKey = "TournamentsTutorialShown";

// What the service knows of the player since the last request that it has answered.
struct LastRequestData {
  std::string username;
  int timezone = 0;
  int score_group = -1;
  std::string serverState;

  using Described = engine::Fields<&LastRequestData::username, &LastRequestData::timezone,
                                   &LastRequestData::score_group, &LastRequestData::serverState>;
};

// What is kept of the service between two starts.
class TournamentsManagerData {
 public:
  static constexpr const char* UserTokenKey = "TournamentsUserToken";

  explicit TournamentsManagerData(core::IDataProvider& data);

  // Of the player who is logged in; empty when nobody is.
  const std::string& UserToken() const { return _userToken; }
  void SetUserToken(const std::string& token);
  // All that the service has told of his tournaments; null before its first answer.
  const BackendSingleResponse* SingleResponse() const { return _response ? &*_response : nullptr; }
  void Update(const BackendSingleResponse& reply);  // that has just come
  void SetOutdated() { _response->IsUpdatedFromServer = false; }
  void ClearResult();
  const LastRequestData* LastRequest() const { return _lastRequest ? &*_lastRequest : nullptr; }
  void SetLastRequest(LastRequestData request);
  void Clear();

 private:
  void Save();

  core::IDataProvider& _data;
  std::string _userToken;
  std::optional<BackendSingleResponse> _response;
  std::optional<LastRequestData> _lastRequest;
};

}  // namespace tournaments
