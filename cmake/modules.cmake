# module(engine/scene USES engine/base LIBRARIES lib::pugixml)
#
# Makes one library of the folder src/engine/scene (sub-folders included, unless they are modules
# themselves), one test program of its *_test.cpp and one benchmark program of its *_bench.cpp.
# New files need no entry anywhere.
define_property(GLOBAL PROPERTY CAGEGRID_MODULES BRIEF_DOCS "Folders that are modules" FULL_DOCS "")

function(module folder)
  cmake_parse_arguments(PARSE_ARGV 1 MODULE "" "" "USES;LIBRARIES")
  string(REPLACE "/" "_" name ${folder})
  set(root ${CMAKE_SOURCE_DIR}/src/${folder})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${root}/*.cpp)

  get_property(modules GLOBAL PROPERTY CAGEGRID_MODULES)
  foreach(other ${modules})
    list(FILTER sources EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/src/${other}/")
  endforeach()
  set_property(GLOBAL APPEND PROPERTY CAGEGRID_MODULES ${folder})

  set(libraries ${MODULE_LIBRARIES})
  foreach(used ${MODULE_USES})
    string(REPLACE "/" "_" used ${used})
    list(APPEND libraries ${used})
  endforeach()
  known_types(known ${folder})
  add_program_parts(${name} "${sources};${known}" "${libraries}")
endfunction()

# The source that makes a module's classes known by their names (see engine::Know). It is written
# anew whenever a header of the module changed, and compiled when it, or a header in it, did.
function(known_types result folder)
  string(REPLACE "/" "_" name ${folder})
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.h)
  get_property(modules GLOBAL PROPERTY CAGEGRID_MODULES)
  foreach(other ${modules})
    if(NOT other STREQUAL folder)
      list(FILTER headers EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/src/${other}/")
    endif()
  endforeach()
  set(known ${CMAKE_BINARY_DIR}/known/${name}.cpp)
  add_custom_command(
    OUTPUT ${known}
    COMMAND ${CMAKE_COMMAND} -D NAME=${name} -D ROOT=${CMAKE_SOURCE_DIR}/src -D TO=${known}
            -P ${CMAKE_SOURCE_DIR}/cmake/known_types.cmake ${headers}
    DEPENDS ${headers} ${CMAKE_SOURCE_DIR}/cmake/known_types.cmake
    COMMENT "Known types of ${folder}"
    VERBATIM)
  set(${result} ${known} PARENT_SCOPE)
endfunction()

# tool(qpk USES core/packages): the library and tests of tools/qpk, and its main.cpp as a program.
function(tool name)
  if(NOT EXISTS ${CMAKE_SOURCE_DIR}/tools/${name}/main.cpp)
    return()
  endif()
  cmake_parse_arguments(PARSE_ARGV 1 TOOL "" "" "USES;LIBRARIES")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/${name}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  set(libraries ${TOOL_LIBRARIES})
  foreach(used ${TOOL_USES})
    string(REPLACE "/" "_" used ${used})
    list(APPEND libraries ${used})
  endforeach()
  add_program_parts(${name}_lib "${sources}" "${libraries}")
  add_executable(${name} ${CMAKE_SOURCE_DIR}/tools/${name}/main.cpp)
  target_link_libraries(${name} PRIVATE ${name}_lib)
endfunction()

function(add_program_parts name sources libraries)
  set(tests ${sources})
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
  set(benchmarks ${sources})
  list(FILTER benchmarks INCLUDE REGEX "_bench\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "_(test|bench|fuzz)\\.cpp$")

  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC ${libraries} Threads::Threads)
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${libraries} Threads::Threads)
  endif()
  if(tests)
    add_executable(${name}_test ${tests})
    target_link_libraries(${name}_test PRIVATE ${name} GTest::gtest_main)
    # The tests of a top folder have a target and a label: tools/build engine_tests, ./test -L engine
    string(REGEX REPLACE "_.*" "" group ${name})
    if(NOT TARGET ${group}_tests)
      add_custom_target(${group}_tests)
    endif()
    add_dependencies(${group}_tests ${name}_test)
    gtest_discover_tests(${name}_test DISCOVERY_MODE PRE_TEST
                         PROPERTIES TIMEOUT 300 LABELS ${group})
  endif()
  if(benchmarks)
    add_executable(${name}_bench ${benchmarks})
    target_link_libraries(${name}_bench PRIVATE ${name} benchmark::benchmark_main)
    set_property(GLOBAL APPEND PROPERTY CAGEGRID_BENCHMARKS ${name}_bench)
  endif()
endfunction()

# program(cagegrid main.cpp USES app): a program that knows every class that templates may name.
# The linker leaves out what no code mentions, so one source that mentions all modules goes into it.
function(program name source)
  cmake_parse_arguments(PARSE_ARGV 2 PROGRAM "" "" "USES")
  get_property(modules GLOBAL PROPERTY CAGEGRID_MODULES)
  set(declared "")
  set(called "")
  foreach(module ${modules})
    string(REPLACE "/" "_" module ${module})
    string(APPEND declared "void ${module}();\n")
    string(APPEND called "(known::${module}(), true) && ")
  endforeach()
  set(known ${CMAKE_BINARY_DIR}/known_modules.cpp)
  file(CONFIGURE OUTPUT ${known} @ONLY CONTENT
       "namespace known {\n${declared}}\nbool All = ${called}true;\n")
  add_executable(${name} ${source} ${known})
  target_link_libraries(${name} PRIVATE ${PROGRAM_USES})
endfunction()
