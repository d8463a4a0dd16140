#pragma once

#include <memory>

#include "engine/io/Http.h"

/// HTTP over the network, on a thread of its own. Certificates are always checked.
class CurlHttp final : public Http {
 public:
  /// `trustedCertificates`: a PEM file that is trusted beside the device's own authorities.
  explicit CurlHttp(std::filesystem::path trustedCertificates = {});
  ~CurlHttp() override;

 private:
  class Loop;
  void Start(int64_t id, const HttpMessage& message) override;
  void Abort(int64_t id) override;
  int64_t ReceivedBytes(int64_t id) const override;

  std::string _certificates;
  std::unique_ptr<Loop> _loop;
};
