# The sources that make each module's classes known by their names (see engine::Know). They are
# looked through again whenever a header changed, and compiled where that made a difference.
#
# Headers of tests are left out: they include engine/scene/know.h themselves.
#
# As a script, cmake -D ROOT= -D TO= -P known_types.cmake, it writes them into the folder TO, where
# modules.txt has a line for each module: its name, and its headers below ROOT.
if(NOT CMAKE_SCRIPT_MODE_FILE)
  get_property(modules GLOBAL PROPERTY CAGEGRID_MODULES)
  get_property(lines GLOBAL PROPERTY CAGEGRID_HEADERS)
  string(REPLACE ";" "\n" lines "${lines}")
  set(to ${CMAKE_BINARY_DIR}/known)
  file(CONFIGURE OUTPUT ${to}/modules.txt CONTENT "${lines}\n" @ONLY)

  string(REGEX MATCHALL "[^ \n]+\\.h" headers "${lines}")
  list(TRANSFORM headers PREPEND ${CMAKE_SOURCE_DIR}/src/)
  string(REPLACE "/" "_" made "${modules}")
  list(TRANSFORM made REPLACE "(.+)" "${to}/\\1.cpp")
  add_custom_command(
    OUTPUT ${made}
    COMMAND ${CMAKE_COMMAND} -D ROOT=${CMAKE_SOURCE_DIR}/src -D TO=${to} -P ${CMAKE_CURRENT_LIST_FILE}
    DEPENDS ${headers} ${to}/modules.txt ${CMAKE_CURRENT_LIST_FILE}
    COMMENT "Known types"
    VERBATIM)
  add_custom_target(known_types DEPENDS ${made})
  return()
endif()

file(STRINGS ${TO}/modules.txt lines)
foreach(headers ${lines})
  string(REPLACE " " ";" headers ${headers})
  list(POP_FRONT headers name)
  set(includes "")
  foreach(header ${headers})
    if(header MATCHES "^engine/(base/type_info|scene/template_component)\\.h$|/test_[^/]*$")
      continue()
    endif()
    file(STRINGS ${ROOT}/${header} found REGEX "[^a-zA-Z]Know<")
    if(found)
      string(APPEND includes "#include \"${header}\"\n")
    endif()
  endforeach()
  if(includes)
    string(PREPEND includes "#include \"engine/scene/know.h\"\n")
  endif()
  file(CONFIGURE OUTPUT ${TO}/${name}.cpp CONTENT
       "${includes}namespace known {\nvoid ${name}() {}\n}\n" @ONLY)
endforeach()
