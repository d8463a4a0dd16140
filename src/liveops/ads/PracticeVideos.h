#pragma once

#include "liveops/ads/IRewardedVideos.h"

namespace ads {

class PracticeFilm;

/// Stands in for the service that shows films on a machine that has none. There is always a film, and it
/// tells the game's server who has seen it to its end.
class PracticeVideos final : public IRewardedVideos {
 public:
  void Start(const std::string& appKey, const std::string& userId,
             const std::map<std::string, std::string>& metaData) override;
  void Dispose() override;

  bool IsAvailable() const override { return true; }
  bool IsCapped(const std::string&) const override { return false; }
  void Show(const std::string& placement, const IAdProvider::Payload& parameters) override;

 private:
  Task<> Play(std::string placement, IAdProvider::Payload parameters);
  void CloseFilm();

  Ref<PracticeFilm> _film;
  Ref<Routine> _routine;
};

}  // namespace ads
