#include "engine/draw/LineBreaks.h"

#include <string_view>

namespace {

bool IsHiragana(char32_t c) {
    return c >= 0x3041 && c < 0x30A0;
}
bool IsKatakana(char32_t c) {
    return (c >= 0x30A1 && c < 0x3100 && c != U'・') || c == 0x30FC;
}
bool IsKanji(char32_t c) {
    return (c >= 0x3400 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || c == U'々' || c >= 0x20000;
}
/// Returns whether a character is Chinese or Japanese.
bool IsAsian(char32_t c) {
    return (c >= 0x2E80 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFE30 && c < 0xFFF0) ||
           c >= 0x20000;
}
bool IsLatinLetter(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

bool IsAmong(char32_t c, std::u32string_view characters) {
    return characters.find(c) != characters.npos;
}
bool NeverBeginsLine(char32_t c) {
    return IsAmong(c,
                   U")]}!,.:;?%+-…⋯、。，．！？：；）」』】》〉ー々％・ぁぃぅぇぉっゃゅょァィゥェォッャュョ");
}
bool IsNumeral(char32_t c) {
    return c >= '0' && c <= '9';
}
bool NeverEndsLine(char32_t c) {
    return IsAmong(c, U"([{（「『【《〈￥$");
}

/// Chinese words can't be told apart, but those that stand in most of the game's texts are known. So is a
/// number's unit.
bool IsWithinChineseWord(char32_t before, char32_t after) {
    constexpr std::u32string_view Words =
        U"敌人陷阱伤害装备攻击卡牌血石冷却速度击败生命英雄升级获得战斗造成专用奖励爆炸技能没有所有宝箱等级"
        U"打开推力特性金币解锁便宜倒下眩晕几率路障账号天赋黄金战令挑战恢复飞镖周围已经视频剩余全部红心传送送"
        U"门"
        U"地牢召唤关卡减速小时闪电射程建造缩短提升任务继续终极耐久直接受伤机器器人经验范围数量难度距离体力钻"
        U"石";
    if (IsNumeral(before)) return IsAsian(after);
    for (std::size_t word = 0; word < Words.size(); word += 2) {
        if (Words[word] == before && Words[word + 1] == after) return true;
    }
    return false;
}

/// Judges by the change of script, which shows most words: 敵を|倒した|ゴールド|報酬.
bool BeginsJapaneseWord(std::span<const MarkedCharacter> text, std::size_t index) {
    const auto at = [&](std::size_t i) { return i < text.size() ? text[i].character : U'\0'; };
    const char32_t before = at(index - 1), first = at(index);
    if (first == U'力') return false;  // 押す力
    if (IsHiragana(before)) {
        const char32_t second = index > 1 ? at(index - 2) : U'\0';
        if (IsHiragana(first)) return before == U'を' || (before == U'の' && !IsHiragana(second));
        const bool isPolite = IsAmong(before, U"おご") && !IsKanji(second);  // お宝
        // Between two kanji, others are in the middle of a word: 受け取る.
        const bool endsWord = IsAmong(before, U"のをにはがでともへやなるたてくうすむぶぐ");
        return !isPolite && (endsWord || IsHiragana(second) || !IsKanji(first));
    }
    if (IsKatakana(before)) return IsKanji(first) && IsKanji(at(index + 1));  // but スキップ券
    if (IsKanji(before)) return IsKatakana(first) && before != U'被';         // 被ダメージ
    return !IsLatinLetter(before) && !IsNumeral(before);                      // after a comma or a bracket
}

}  // namespace

bool IsBlank(char32_t character) {
    return character == ' ' || character == '\t' || character == '\n' || character == 0x3000;
}

LineBreak FindLineBreakBefore(std::span<const MarkedCharacter> text, std::size_t index, bool isJapanese) {
    const char32_t before = index > 0 ? text[index - 1].character : U'\n', after = text[index].character;
    if (before == '\n') return LineBreak::BeforeWord;
    if (IsBlank(before)) return IsBlank(after) ? LineBreak::None : LineBreak::BeforeWord;
    if (NeverBeginsLine(after) || NeverEndsLine(before)) return LineBreak::None;
    if (before == '-' && IsLatinLetter(after)) return LineBreak::BeforeWord;
    if (!IsAsian(before) && !IsAsian(after)) return LineBreak::None;
    if (!isJapanese && IsWithinChineseWord(before, after)) return LineBreak::None;
    // A Chinese line may as well begin with a part of the sentence.
    const bool beginsWord =
        isJapanese ? BeginsJapaneseWord(text, index) : IsAmong(before, U"，。、；：！？…⋯");
    return beginsWord ? LineBreak::BeforeWord : LineBreak::WithinWord;
}
