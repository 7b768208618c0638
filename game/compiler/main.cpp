#include "game/compiler/TableCompiler.h"

#include <iostream>

// compile_tables CONTENT PACKAGE: makes the tables and texts alone, to check them quickly after a change.

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: compile_tables CONTENT PACKAGE, as in: compile_tables content /tmp/package\n";
        return 2;
    }
    try {
        engine::Package package(argv[2]);
        game::MakeTables(argv[1], package);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
