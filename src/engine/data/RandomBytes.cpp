/*
 * Gives count bytes from OpenSSL's generator and throws if it reports failure.
 */
#include "engine/RandomBytes.h"

#include <openssl/rand.h>

std::string RandomBytes(int count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1)
    throw std::runtime_error("the system gives no random bytes");
  return bytes;
}
