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

add_test(NAME InstalledGame.PlaysWhereverItLies
         COMMAND ${CMAKE_SOURCE_DIR}/tools/check_installed ${CMAKE_BINARY_DIR})
