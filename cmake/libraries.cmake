# Every library we stand on, under one short name each.
find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)

foreach(pair
    "sdl sdl2" "sdl_image SDL2_image" "x11 x11" "sndfile sndfile"
    "freetype freetype2" "fontconfig fontconfig" "icu icu-uc;icu-i18n"
    "pugixml pugixml" "sqlite sqlite3" "curl libcurl" "zlib zlib" "crypto libcrypto"
    "httplib cpp-httplib")
  string(REPLACE " " ";" pair "${pair}")
  list(POP_FRONT pair name)
  pkg_check_modules(${name} REQUIRED IMPORTED_TARGET ${pair})
  add_library(lib::${name} ALIAS PkgConfig::${name})
endforeach()

# What is linked in need not be found and loaded by each start. In tests it would only take room.
foreach(name pugixml sqlite crypto)
  get_target_property(library PkgConfig::${name} INTERFACE_LINK_LIBRARIES)
  string(REGEX REPLACE "\\.so$" ".a" archive "${library}")
  if(EXISTS "${archive}")
    set(fast $<BOOL:$<TARGET_PROPERTY:STARTS_FAST>>)
    set(others ${${name}_STATIC_LIBRARIES})  # an archive doesn't bring what it stands on
    list(POP_FRONT others)
    set_target_properties(PkgConfig::${name} PROPERTIES INTERFACE_LINK_LIBRARIES
                          "$<IF:${fast},${archive},${library}>;$<${fast}:${others}>")
  endif()
endforeach()
# Loaded when the first request needs it; see CurlLibrary.
set_target_properties(PkgConfig::curl PROPERTIES INTERFACE_LINK_LIBRARIES "${CMAKE_DL_LIBS}")

find_package(nlohmann_json REQUIRED)
add_library(lib::json ALIAS nlohmann_json::nlohmann_json)

find_library(SQLITECPP SQLiteCpp REQUIRED)
add_library(sqlitecpp INTERFACE)
target_link_libraries(sqlitecpp INTERFACE ${SQLITECPP} lib::sqlite)
add_library(lib::sqlitecpp ALIAS sqlitecpp)

find_package(astcenc REQUIRED)
add_library(astcenc INTERFACE)  # its own name can be an alias already, and those have none
target_link_libraries(astcenc INTERFACE astcenc::astcenc)
add_library(lib::astcenc ALIAS astcenc)
