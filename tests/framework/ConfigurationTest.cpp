/*
 * Checks how the platform configuration is chosen and how version and address texts are parsed.
 * The configuration tests create a TestEngine, run a provider through RunProvider and read its
 * Config. They share state through the engine's files: text written to cfg.txt is seen by the
 * providers run after it.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/testing/TestEngine.h"
#include "engine/text/Uri.h"
#include "framework/config/PlatformConfigurationProvider.h"
#include "framework/config/Version.h"

namespace {

// Nothing here waits, and the callers read Config at once, so Run has to finish within Start.
Ref<PlatformConfigurationProvider> RunProvider() {
  auto provider = Make<PlatformConfigurationProvider>();
  Routine::Start(provider->Run());
  return provider;
}

TEST(Configuration, ALocalFileTakesThePlaceOfAllServices) {
  TestEngine engine;
  const std::string builtIn = RunProvider()->Config().EndpointUri;
  EXPECT_NE(builtIn, "");

  Files::Get().Write("cfg.txt", R"({"EndpointUri":"tls://local:1"})");
  const auto provider = RunProvider();
  EXPECT_EQ(provider->Config().EndpointUri, "tls://local:1");
  // The file names no timeout, so the default of 30000 shows; the addresses it leaves out are
  // empty.
  EXPECT_EQ(provider->Config().PingTimeout, 30000);
  EXPECT_EQ(provider->Config().CdnUri, "");
  EXPECT_EQ(provider->LaunchAppVars().currency_converter_path, "");

  // A file that is empty, cut off, not an object or wrong in a field's type is dropped, and the
  // built-in address returns.
  for (const char* broken : {"", "{\"EndpointUri\":", "[1]", R"({"PingTimeout":"soon"})"}) {
    Files::Get().Write("cfg.txt", broken);
    EXPECT_EQ(RunProvider()->Config().EndpointUri, builtIn) << broken;
  }
}

TEST(Configuration, ALoginMayNameAnotherContentServer) {
  TestEngine engine;
  const auto provider = RunProvider();
  const std::string configured = provider->Config().CdnUri;
  provider->SetAuthData("");
  EXPECT_EQ(provider->Config().CdnUri, configured);
  provider->SetAuthData("https://content.example/");
  EXPECT_EQ(provider->Config().CdnUri, "https://content.example/");
  // The login's address belongs to the one provider; a new one starts from the configured address.
  EXPECT_EQ(RunProvider()->Config().CdnUri, configured);
}

TEST(Version, ReadsAndWritesTexts) {
  // An unset Patch leaves its place empty but keeps the dot before it.
  EXPECT_EQ((Version{.Major = 1, .Minor = 2, .Meta = "-rc"}).ToString(), "1.2.-rc");
  const Version version = Version::Parse("1.0.5b");
  EXPECT_EQ(version.Major, 1);
  EXPECT_EQ(version.Minor, 0);
  EXPECT_EQ(version.Patch, 5);
  EXPECT_EQ(version.Meta, "b");
  EXPECT_EQ(version.ToString(), "1.0.5b");
  EXPECT_THROW(Version::Parse("none"), std::invalid_argument);
}

TEST(Uri, TakesAddressesApart) {
  const auto uri = Uri::Parse("HTTPS://Boot.Example:8443/a/b?c=%20d&e");
  ASSERT_TRUE(uri);
  EXPECT_EQ(uri->scheme, "https");
  EXPECT_EQ(uri->host, "boot.example");
  EXPECT_EQ(uri->port, 8443);
  EXPECT_EQ(uri->path, "/a/b");
  EXPECT_EQ(uri->query, "c=%20d&e");
  EXPECT_EQ(uri->ToString(), "https://boot.example:8443/a/b?c=%20d&e");

  // A missing path is written as "/".
  EXPECT_EQ(Uri::Parse("tls://localhost:7443")->ToString(), "tls://localhost:7443/");
  EXPECT_EQ(Uri::Parse("http://good@bad.example/")->host, "bad.example");
  // SocketHost drops the brackets that an IPv6 address needs inside a Uri.
  EXPECT_EQ(Uri::Parse("tls://[::1]:7443")->SocketHost(), "::1");
  for (const char* text : {"", "/boot", "localhost:1", "https://", "https://a b/", "mailto:a@b"}) {
    EXPECT_FALSE(Uri::Parse(text)) << text;
  }
}

}  // namespace
