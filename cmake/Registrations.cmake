# Types that are reached by name (components of templates, values of the scripted player) carry a line such as
#     REGISTER_COMPONENT(Image)
# at the end of their header. This collects those lines at build time into one generated source a folder, so that
# a new type touches no shared list and nothing runs before main.

function(add_registrations target)
    set(calls)
    foreach(folder ${ARGN})
        string(MAKE_C_IDENTIFIER ${folder} id)
        file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.h)
        set(output ${CMAKE_BINARY_DIR}/generated/Register_${id}.cpp)
        add_custom_command(
            OUTPUT ${output}.stamp
            BYPRODUCTS ${output}
            COMMAND ${CMAKE_COMMAND} -DROOT=${CMAKE_SOURCE_DIR} -DFOLDER=${folder} -DID=${id} -DOUTPUT=${output}
                    -P ${CMAKE_SOURCE_DIR}/cmake/CollectRegistrations.cmake
            COMMAND ${CMAKE_COMMAND} -E touch ${output}.stamp
            DEPENDS ${headers} ${CMAKE_SOURCE_DIR}/cmake/CollectRegistrations.cmake
            COMMENT "Collecting the named types of ${folder}"
            VERBATIM)
        target_sources(${target} PRIVATE ${output} ${output}.stamp)
        string(APPEND declarations "void Register_${id}();\n")
        string(APPEND calls "    Register_${id}();\n")
    endforeach()
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/RegisterTypes.cpp @ONLY CONTENT
        "#include \"engine/base/Registration.h\"\n\n${declarations}\nvoid RegisterTypes() {\n${calls}}\n")
    target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/generated/RegisterTypes.cpp)
endfunction()
