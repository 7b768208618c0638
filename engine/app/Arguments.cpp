/*
 * Takes the line of a tour step apart from the front. What hasn't been read stays in rest_, the
 * typed reads all take their text through Word, and any problem ends in Require, which throws.
 */
#include "engine/app/Arguments.h"

#include "engine/base/Text.h"

#include <utility>

namespace engine {

void Require(bool condition, const std::string& problem) {
    if (!condition) throw TourFailure(problem);
}

template <class T> static T Parse(const std::string& word) {
    const auto number = ParseNumber<T>(word);
    Require(number.has_value(), "expected a number, found \"" + word + "\"");
    return *number;
}

Arguments::Arguments(std::string_view line) : rest_(Trim(line)) {}

std::string Arguments::Peek() const {
    return rest_.substr(0, rest_.find(' '));
}

std::string Arguments::Word() {
    Require(!Empty(), "an argument is missing");
    const std::string word = Peek();
    // Trimming again drops extra spaces, so that Peek finds a word at the very start and not an
    // empty one.
    rest_ = Trim(rest_.substr(word.size()));
    return word;
}

int Arguments::Int() {
    return Parse<int>(Word());
}

double Arguments::Number() {
    return Parse<double>(Word());
}

glm::vec2 Arguments::Point() {
    // A word ends at a space, so "3, 4" fails here: only "3," is read.
    const std::string word = Word();
    const std::vector<std::string> numbers = Split(word, ',');
    Require(numbers.size() == 2, "expected two numbers with a comma between them, found \"" + word + "\"");
    return {Parse<float>(numbers[0]), Parse<float>(numbers[1])};
}

std::string Arguments::Rest() {
    return std::exchange(rest_, "");
}

void Arguments::RequireEnd() const {
    Require(Empty(), "\"" + rest_ + "\" is too much");
}

} // namespace engine
