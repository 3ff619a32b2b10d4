// Godot asks every add-on of this kind for a library of machine code. This one has nothing to do.
#include "gdextension_interface.h"

static void nothing(void *data, GDExtensionInitializationLevel level) {}

GDExtensionBool quarnel_init(GDExtensionInterfaceGetProcAddress ask, GDExtensionClassLibraryPtr library,
                             GDExtensionInitialization *start) {
  start->minimum_initialization_level = GDEXTENSION_INITIALIZATION_SCENE;
  start->initialize = nothing;
  start->deinitialize = nothing;
  return 1;
}
