#pragma once
#include <curl/curl.h>

namespace engine {

// The system's libcurl, loaded when the first request needs it: it brings two dozen libraries with
// it, and most players never ask a server for anything.
class CurlLibrary {
 public:
  // Null, and a line in the log, where there is none.
  static const CurlLibrary* Get();

 private:
  CurlLibrary();

  // Takes the type of whatever it is assigned to.
  struct Function {
    void* Address;
    template <class Type>
    operator Type*() const {
      return reinterpret_cast<Type*>(Address);
    }
  };
  Function Find(const char* name) const;

  void* const _library;

 public:  // as curl_... in the library
  decltype(&curl_global_init) const global_init = Find("curl_global_init");
  decltype(&curl_free) const free = Find("curl_free");
  decltype(&curl_slist_append) const slist_append = Find("curl_slist_append");
  decltype(&curl_slist_free_all) const slist_free_all = Find("curl_slist_free_all");

  decltype(&curl_url) const url = Find("curl_url");
  decltype(&curl_url_set) const url_set = Find("curl_url_set");
  decltype(&curl_url_get) const url_get = Find("curl_url_get");
  decltype(&curl_url_cleanup) const url_cleanup = Find("curl_url_cleanup");

  decltype(&curl_easy_init) const easy_init = Find("curl_easy_init");
  decltype(&curl_easy_setopt) const easy_setopt = Find("curl_easy_setopt");
  decltype(&curl_easy_getinfo) const easy_getinfo = Find("curl_easy_getinfo");
  decltype(&curl_easy_strerror) const easy_strerror = Find("curl_easy_strerror");
  decltype(&curl_easy_cleanup) const easy_cleanup = Find("curl_easy_cleanup");

  decltype(&curl_multi_init) const multi_init = Find("curl_multi_init");
  decltype(&curl_multi_add_handle) const multi_add_handle = Find("curl_multi_add_handle");
  decltype(&curl_multi_remove_handle) const multi_remove_handle = Find("curl_multi_remove_handle");
  decltype(&curl_multi_perform) const multi_perform = Find("curl_multi_perform");
  decltype(&curl_multi_info_read) const multi_info_read = Find("curl_multi_info_read");
  decltype(&curl_multi_poll) const multi_poll = Find("curl_multi_poll");
  decltype(&curl_multi_wakeup) const multi_wakeup = Find("curl_multi_wakeup");
};

}  // namespace engine
