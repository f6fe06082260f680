/*
 * Evaluates the expressions in drawings and fills their results into text. Values are strings and
 * are read as numbers only where an operator needs them. A Parser computes straight from the text,
 * without building a tree, as choice, binary and operand call each other. Names are looked up
 * through a chain of scopes, from the innermost out, and last in the palette.
 */
#include "tools/bake/art/Expression.h"

#include <cctype>
#include <cmath>

#include "tools/bake/Text.h"
#include "tools/bake/Work.h"
#include "tools/bake/art/Functions.h"

namespace bake {
namespace {

using Value = std::string;

// Empty text and zero are false; text that is no number, even "false", is true.
bool isTrue(const Value& value) {
    return !value.empty() && tryNumber(value) != 0.0;
}

// By number if the first value is one, so "1.0" equals "1"; otherwise letter by letter. A number
// never equals text that is none.
bool areEqual(const Value& a, const Value& b) {
    const auto number = tryNumber(a);
    return number ? number == tryNumber(b) : a == b;
}

struct Operator {
    std::string_view symbol;
    int precedence;
    double (*apply)(const Value&, const Value&);
};

/// A symbol stands before any other that it begins with.
constexpr Operator kOperators[] = {
    {"||", 1, [](const Value& a, const Value& b) -> double { return isTrue(a) || isTrue(b); }},
    {"&&", 2, [](const Value& a, const Value& b) -> double { return isTrue(a) && isTrue(b); }},
    {"==", 3, [](const Value& a, const Value& b) -> double { return areEqual(a, b); }},
    {"!=", 3, [](const Value& a, const Value& b) -> double { return !areEqual(a, b); }},
    {"<=", 4, [](const Value& a, const Value& b) -> double { return toNumber(a) <= toNumber(b); }},
    {">=", 4, [](const Value& a, const Value& b) -> double { return toNumber(a) >= toNumber(b); }},
    {"<", 4, [](const Value& a, const Value& b) -> double { return toNumber(a) < toNumber(b); }},
    {">", 4, [](const Value& a, const Value& b) -> double { return toNumber(a) > toNumber(b); }},
    {"+", 5, [](const Value& a, const Value& b) { return toNumber(a) + toNumber(b); }},
    {"-", 5, [](const Value& a, const Value& b) { return toNumber(a) - toNumber(b); }},
    {"*", 6, [](const Value& a, const Value& b) { return toNumber(a) * toNumber(b); }},
    {"/", 6, [](const Value& a, const Value& b) { return toNumber(a) / toNumber(b); }},
    {"%", 6, [](const Value& a, const Value& b) { return std::fmod(toNumber(a), toNumber(b)); }},
};

}  // namespace

/// Evaluates while it parses. The branch of `?:` that is not taken is only read past.
class Scope::Parser {
public:
    Parser(const Scope& scope, std::string_view text) : scope_(scope), rest_(text) {}

    Value whole() {
        Value value = choice();
        skipSpaces();
        base::require(rest_.empty(), "unexpected \"{}\"", rest_);
        return value;
    }

private:
    Value choice() {
        Value condition = binary(0);
        if (!accept("?")) return condition;
        const bool first = isTrue(condition);
        const Value ifTrue = branch(first);
        expect(":");
        const Value ifFalse = branch(!first);
        return first ? ifTrue : ifFalse;
    }

    // Nested branches stay skipped even where their own condition holds, and the former state
    // comes back at the end.
    Value branch(bool taken) {
        const bool wasSkipping = std::exchange(skipping_, skipping_ || !taken);
        Value value = choice();
        skipping_ = wasSkipping;
        return value;
    }

    // Takes only operators that bind tighter than the given level. In 7 - 2 - 1 the right side of
    // the first minus stops at 2, which gives 5 and then 4; in 1 + 2 * 3 it goes on through the
    // product, which gives 7.
    Value binary(int abovePrecedence) {
        Value left = operand();
        while (const Operator* found = acceptOperator(abovePrecedence)) {
            const Value right = binary(found->precedence);
            // While skipping, operands may be empty, so applying an operator to them could fail.
            if (!skipping_) left = numberText(found->apply(left, right));
        }
        return left;
    }

    const Operator* acceptOperator(int abovePrecedence) {
        skipSpaces();
        if (rest_.empty()) return nullptr;
        for (const Operator& candidate : kOperators) {
            if (candidate.precedence > abovePrecedence && accept(candidate.symbol)) return &candidate;
        }
        return nullptr;
    }

    Value operand() {
        // Signs bind tighter than the operators between two values: "!a == b" compares the negated
        // a.
        if (accept("!")) return isTrue(operand()) ? "0" : "1";
        if (accept("-")) {
            const Value value = operand();
            // Subtracting from 0 keeps zero from becoming -0.
            return skipping_ ? value : numberText(0 - toNumber(value));
        }
        if (accept("(")) {
            Value value = choice();
            expect(")");
            return value;
        }
        if (accept("'")) {
            // Without a closing quote this takes all the rest, and the next step reports it.
            Value text(take(rest_.find('\'')));
            expect("'");
            return text;
        }
        const std::string_view name = word();
        // Numbers and colours like "#fff" stand for themselves; only a word that begins with a
        // letter is a function or a name.
        if (!std::isalpha(static_cast<unsigned char>(name[0]))) return Value(name);
        if (accept("(")) return call(name);
        return skipping_ ? Value() : scope_.lookUp(name);
    }

    Value call(std::string_view name) {
        std::vector<Value> arguments;
        // At least one argument is required, as "f()" fails in word.
        do {
            arguments.push_back(choice());
        } while (accept(","));
        expect(")");
        return skipping_ ? Value() : callFunction(name, arguments, *scope_.palette_);
    }

    /// A name, a number or a colour.
    std::string_view word() {
        // A minus is not part of a word, so "a-b" is a subtraction.
        const auto end = std::ranges::find_if_not(
            rest_, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '.' || c == '#'; });
        base::require(end != rest_.begin(), "a value is missing before \"{}\"", rest_);
        return take(end - rest_.begin());
    }

    std::string_view take(std::size_t length) {
        const std::string_view taken = rest_.substr(0, length);
        rest_.remove_prefix(taken.size());
        return taken;
    }

    void skipSpaces() {
        while (!rest_.empty() && rest_[0] == ' ') rest_.remove_prefix(1);
    }

    bool accept(std::string_view symbol) {
        skipSpaces();
        if (!rest_.starts_with(symbol)) return false;
        rest_.remove_prefix(symbol.size());
        return true;
    }

    void expect(std::string_view symbol) { base::require(accept(symbol), "\"{}\" is missing", symbol); }

    const Scope& scope_;
    std::string_view rest_;
    bool skipping_ = false;
};

Scope Scope::inner() const {
    Scope scope(*palette_);
    // Points to this scope without owning it, so the inner one must not outlive it.
    scope.outer_ = this;
    return scope;
}

void Scope::set(const std::string& name, std::string value) {
    // Only this scope changes; the same name further out is hidden, not overwritten.
    values_[name] = std::move(value);
}

void Scope::set(const std::string& name, double value) {
    set(name, numberText(value));
}

std::string Scope::lookUp(std::string_view name) const {
    for (const Scope* scope = this; scope; scope = scope->outer_) {
        if (const auto found = scope->values_.find(name); found != scope->values_.end()) return found->second;
    }
    base::require(palette_->find(name), "there is no parameter or colour \"{}\"", name);
    // A colour yields its own name, which paint in the expansion can resolve later.
    return std::string(name);
}

std::string Scope::evaluate(std::string_view expression) const {
    try {
        return Parser(*this, expression).whole();
    } catch (const base::Error& error) {
        base::fail("{{{}}}: {}", expression, error.what());
    }
}

bool Scope::holds(std::string_view expression) const {
    return isTrue(evaluate(expression));
}

// Replaces each pair of braces by its value: with w at 24, "{w / 2} 0" becomes "12 0". The first
// closing brace ends an expression, even inside quotes, and results are not scanned again.
std::string Scope::fill(std::string_view text) const {
    std::string filled;
    for (auto open = text.find('{'); open != text.npos; open = text.find('{')) {
        const auto close = text.find('}', open);
        base::require(close != text.npos, "a brace is left open in \"{}\"", text);
        filled.append(text.substr(0, open)).append(evaluate(text.substr(open + 1, close - open - 1)));
        text.remove_prefix(close + 1);
    }
    return filled.append(text);
}

}  // namespace bake
