find_program(TOLUA_PROGRAM tolua++5.1 REQUIRED)

# What a package file names becomes known to scripts: NAME.pkg gives the target a function
# `int tolua_NAME_open(lua_State*)` for ScriptEngine::addBindings. Paths in the package file start in its own folder.
function(add_script_bindings target package)
  cmake_path(ABSOLUTE_PATH package BASE_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR})
  cmake_path(GET package STEM name)
  cmake_path(GET package PARENT_PATH folder)
  set(generated ${CMAKE_BINARY_DIR}/bindings/${target})
  file(MAKE_DIRECTORY ${generated})
  file(GLOB parts CONFIGURE_DEPENDS ${folder}/*.pkgpart)
  # A generator.lua beside it may change what is generated.
  file(GLOB hooks ${folder}/generator.lua)
  list(TRANSFORM hooks PREPEND "-L;" OUTPUT_VARIABLE hook_option)
  add_custom_command(
    OUTPUT ${generated}/${name}.pkg.cpp
    COMMAND ${TOLUA_PROGRAM} ${hook_option} -n ${name} -o ${generated}/${name}.pkg.cpp ${package}
    WORKING_DIRECTORY ${folder}
    DEPENDS ${package} ${parts} ${hooks}
    COMMENT "Binding ${name} to scripts"
    VERBATIM)
  # It is not ours to mend.
  set_source_files_properties(${generated}/${name}.pkg.cpp PROPERTIES COMPILE_OPTIONS -w)
  target_sources(${target} PRIVATE ${generated}/${name}.pkg.cpp)
endfunction()

# Every package file below the folder belongs to its target. What one takes in by $pfile ends in .pkgpart.
function(add_script_bindings_of_folder target folder)
  file(GLOB_RECURSE packages CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.pkg)
  foreach(package ${packages})
    add_script_bindings(${target} ${package})
  endforeach()
endfunction()
