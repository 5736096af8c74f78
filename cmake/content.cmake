# Turns the sources in content/ into what the game reads, in the build folder's content/.
#
# content(sounds FROM sounds/sounds.json MAKES sounds/win.wav COMMAND sounds ...)
function(content name)
  cmake_parse_arguments(PARSE_ARGV 1 CONTENT "" "MAKES" "FROM;COMMAND")
  list(TRANSFORM CONTENT_FROM PREPEND ${CMAKE_SOURCE_DIR}/content/)
  list(GET CONTENT_COMMAND 0 program)
  set(made ${CMAKE_BINARY_DIR}/content/${CONTENT_MAKES})
  add_custom_command(
    OUTPUT ${made}
    COMMAND ${CONTENT_COMMAND}
    DEPENDS ${CONTENT_FROM} ${program}
    COMMENT "Content: ${name}"
    VERBATIM)
  add_custom_target(content_${name} ALL DEPENDS ${made})
  add_dependencies(cagegrid content_${name})
  add_dependencies(drive content_${name})
endfunction()

set(from ${CMAKE_SOURCE_DIR}/content)
set(to ${CMAKE_BINARY_DIR}/content)
content(sounds
  FROM sounds/sounds.json
  MAKES sounds/win.wav
  COMMAND sounds ${from}/sounds/sounds.json ${to}/sounds)

file(GLOB_RECURSE levels RELATIVE ${from} CONFIGURE_DEPENDS ${from}/levels/*.txt)
content(levels
  FROM ${levels}
  MAKES levels/killer/evil_9.qpk
  COMMAND level_packs ${from}/levels ${to})

file(GLOB_RECURSE online RELATIVE ${from} CONFIGURE_DEPENDS ${from}/online/*)
content(online
  FROM ${online} ${levels}
  MAKES online/tolm/api/v1/coord.form
  COMMAND online_content ${from} ${to}/online)
add_dependencies(content_server_lib_test content_online)  # which looks whether it is good
