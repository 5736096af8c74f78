# Where the game finds what belongs to it (see Folders), and where desktops look for programs. The
# player's data may lie in share/cagegrid.
set(id com.orvane.cagegrid)  # the window has it, too: see DesktopName
install(TARGETS cagegrid)
install(DIRECTORY assets/ DESTINATION share/games/cagegrid)
install(DIRECTORY ${CMAKE_BINARY_DIR}/content DESTINATION share/games/cagegrid)
install(FILES desktop/${id}.desktop DESTINATION share/applications)
install(FILES desktop/${id}.metainfo.xml DESTINATION share/metainfo)
install(FILES assets/menus/start/app_icon.svg DESTINATION share/icons/hicolor/scalable/apps
        RENAME ${id}.svg)

# Desktops leave out programs that aren't on their PATH, and ~/.local/bin often isn't. So the entry
# has the whole path, which only the installation knows; DESTDIR is no part of it. It stands in quotes
# only where it needs them: outside of the large desktops, links are opened by a script that takes
# quotes for a part of the name.
install(CODE [[
  get_filename_component(program "${CMAKE_INSTALL_PREFIX}/bin/cagegrid" ABSOLUTE)
  string(REPLACE "%" "%%" program "${program}")
  if(program MATCHES "[ \t\n\"'\\><~|&;$*?#()`]")
    string(REGEX REPLACE "([\"`$])" "\\\\\\\\\\1" program "${program}")
    set(program "\"${program}\"")
  endif()
  set(folder "$ENV{DESTDIR}${CMAKE_INSTALL_PREFIX}/share/applications")
  set(file "${folder}/com.orvane.cagegrid.desktop")
  file(READ "${file}" entry)
  string(REPLACE "Exec=cagegrid" "Exec=${program}" entry "${entry}")
  file(WRITE "${file}" "${entry}")
  # So that desktops know who opens the game's links. For packages the system does it.
  if("$ENV{DESTDIR}" STREQUAL "")
    execute_process(COMMAND update-desktop-database "${folder}" ERROR_QUIET)
  endif()
]])

add_test(NAME InstalledGame.PlaysWhereverItLies
         COMMAND ${CMAKE_SOURCE_DIR}/tools/check_installed ${CMAKE_BINARY_DIR})
