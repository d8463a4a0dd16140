#pragma once

#include "engine/io/Http.h"

/// Gives out the player's access token, perhaps only after asking the game server for one. An empty text:
/// there is none.
class IAuthTokenSource {
 public:
  virtual Task<std::string> GetToken() = 0;

 protected:
  ~IAuthTokenSource() = default;
};

/// The base of the services that talk to the back end over HTTP in the player's name: each request carries
/// the player's token. A subclass makes a request by `CreateGet` or `CreatePost`, fills it, subscribes to its
/// `DoneEvent` and hands it to `Send`.
class AbstractHTTPService : public Object {
 public:
  /// The time-out, in seconds, is that of each request.
  AbstractHTTPService(std::string uri, Ref<IAuthTokenSource> authTokenSource, double timeout);

  const std::string& Uri() const { return _uri; }

 protected:
  Ref<HttpRequest> CreateGet(const std::string& uri) { return Create(uri, "GET"); }
  Ref<HttpRequest> CreatePost(const std::string& uri) { return Create(uri, "POST"); }
  /// A subclass's own headers.
  virtual void SetupHeaders(HttpRequest&) {}

  /// Sends it as soon as the token is there. An address that would show the token on the way gets nothing:
  /// the request fails.
  void Send(const Ref<HttpRequest>& request);

 private:
  Ref<HttpRequest> Create(const std::string& uri, std::string method);

  const std::string _uri;
  const Ref<IAuthTokenSource> _authTokenSource;
  const double _timeout;
};
