/*
 * Turns dots and dashes into text by cutting the input twice, at three spaces into words and at
 * single spaces into letters, then looking each letter up in a table. Decode keeps nothing between
 * calls, so it can be run again on the whole input as it grows.
 */
using System.Text;

namespace LanternDrift.Client;

/// <summary>Reads what the player has tapped: one space ends a letter, three end a word.</summary>
public static class MorseCode
{
    private const string WordGap = "   ";
    /// <summary>
    /// Stands for a group that has no entry in the table, so one bad letter doesn't spoil the rest.
    /// </summary>
    private const char Unreadable = '#';

    private static readonly Dictionary<string, char> _morseToCharDict = new()
    {
        [".-"] = 'A', ["-..."] = 'B', ["-.-."] = 'C', ["-.."] = 'D', ["."] = 'E', ["..-."] = 'F', ["--."] = 'G',
        ["...."] = 'H', [".."] = 'I', [".---"] = 'J', ["-.-"] = 'K', [".-.."] = 'L', ["--"] = 'M', ["-."] = 'N',
        ["---"] = 'O', [".--."] = 'P', ["--.-"] = 'Q', [".-."] = 'R', ["..."] = 'S', ["-"] = 'T', ["..-"] = 'U',
        ["...-"] = 'V', [".--"] = 'W', ["-..-"] = 'X', ["-.--"] = 'Y', ["--.."] = 'Z',

        ["-----"] = '0', [".----"] = '1', ["..---"] = '2', ["...--"] = '3', ["....-"] = '4',
        ["....."] = '5', ["-...."] = '6', ["--..."] = '7', ["---.."] = '8', ["----."] = '9',

        [".-.-.-"] = '.', ["--..--"] = ',', ["---..."] = ':', ["..--.."] = '?', ["..--."] = '!', ["-...-"] = '=',
        [".----."] = '\'', ["-....-"] = '-', ["-..-."] = '/', [".-..-."] = '"', [".--.-."] = '@', ["..--.-"] = '_',
    };

    public static string Decode(string code)
    {
        var message = new StringBuilder();
        var words = code.Split(WordGap);
        for (var i = 0; i < words.Length; i++)
        {
            // Four spaces leave one at the start of the next word, which would otherwise count as
            // an unreadable letter.
            var letters = words[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            foreach (var letter in letters)
                message.Append(_morseToCharDict.GetValueOrDefault(letter, Unreadable));

            // "... ---   .-" becomes "SO A". Six spaces in a row give an empty word between two
            // gaps, which adds no second space. A gap at the very end does leave a space after the
            // last word.
            if (letters.Length > 0 && i < words.Length - 1) message.Append(' ');
        }

        return message.ToString();
    }
}
