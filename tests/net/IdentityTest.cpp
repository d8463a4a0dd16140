/*
 * Parses the certificate of a fresh Identity and checks its validity period against clocks from
 * 1970 to about a thousand years later.
 */
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/x509_vfy.h>

#include <ctime>
#include <memory>

#include "practice/server/Identity.h"

namespace {

TEST(IdentityTest, HoldsWhateverTheClockSays) {
  const practice::Identity identity;
  // BIO_new_mem_buf reads the text in place, without a copy, so the text must outlive the parsing.
  const std::unique_ptr<BIO, decltype(&BIO_free)> text(
      BIO_new_mem_buf(identity.Certificate().data(), static_cast<int>(identity.Certificate().size())),
      &BIO_free);
  const std::unique_ptr<X509, decltype(&X509_free)> certificate(
      PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), &X509_free);
  ASSERT_TRUE(certificate);
  constexpr time_t YEAR = 365 * 24 * 60 * 60;
  for (const time_t now : {time_t{1}, 30 * YEAR, std::time(nullptr) + 2 * YEAR, 90 * YEAR, 1000 * YEAR}) {
    const std::unique_ptr<X509_VERIFY_PARAM, decltype(&X509_VERIFY_PARAM_free)> clock(
        X509_VERIFY_PARAM_new(), &X509_VERIFY_PARAM_free);
    X509_VERIFY_PARAM_set_time(clock.get(), now);
    // Zero means that the time lies between both bounds; a time too early or too late gives
    // another value.
    EXPECT_EQ(X509_cmp_timeframe(clock.get(), X509_get0_notBefore(certificate.get()),
                                 X509_get0_notAfter(certificate.get())),
              0)
        << now / YEAR << " years after 1970";
  }
}

}  // namespace
