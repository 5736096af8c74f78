/*
 * Loads libcurl at run time and finds its functions by name; a single one that is missing makes
 * the whole library count as absent.
 */
#include "engine/device/curl_library.h"

#include <dlfcn.h>

#include <stdexcept>

#include "engine/base/log.h"

namespace engine {

const CurlLibrary* CurlLibrary::Get() try {
  static const CurlLibrary library;  // when that fails, the next request tries again
  return &library;
} catch (const std::exception& failure) {
  LogError(std::string("No server can be reached: ") + failure.what());
  return nullptr;
}

// _library is declared before the function pointers, so it is set when their initialisers call
// Find.
CurlLibrary::CurlLibrary() : _library(dlopen("libcurl.so.4", RTLD_NOW)) {}

CurlLibrary::Function CurlLibrary::Find(const char* name) const {
  void* const function = _library ? dlsym(_library, name) : nullptr;
  // Without a library dlsym is not called, so dlerror still tells why dlopen failed.
  if (!function) throw std::runtime_error(dlerror());
  return {function};
}

}  // namespace engine
