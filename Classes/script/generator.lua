-- Read by tolua++ before a package file: objects cross through Runtime.h, which is told their C++ class.

local function class_of(type)
    return (type:gsub("^const%s+", ""))
end

function get_is_function(type)
    return "script::isObject"
end

function get_to_function(type)
    return "script::toObject<" .. class_of(type) .. ">"
end

function get_push_function(type)
    return "script::pushObject<" .. class_of(type) .. ">"
end
