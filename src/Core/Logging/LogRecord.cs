/*
 * Turns a log message into a line of text and back. The parsing constructor matches the bracketed
 * header, converts its time and level through Parse, and takes what follows the header as the
 * message. Time is written and parsed in the current culture, so the reader's culture must
 * understand the writer's format.
 */
using System.Text.RegularExpressions;
using Quillfen.Stratum.Utils;

namespace Quillfen.Stratum.Logging;

/// <summary>One message as files and the memory log keep it.</summary>
public partial class LogRecord
{
    const int charSize = 2, intSize = 4, longSize = 8;

    public LogRecord() { }

    public LogRecord(DateTime time, string tag, LogLevel level, string message)
    {
        Time = time.ToUnixTimestamp();
        Tag = tag;
        Level = level;
        Message = message;
        // Counts two bytes a character and leaves out object overhead: tag "Net" with message
        // "hello" gives 8 + 8 * 2 + 4 * 2 = 32.
        Size = longSize + (message.Length + tag.Length) * charSize + intSize * 2;
    }

    /// <summary>Reads a line that <see cref="ToLogLine(DateTime, string, LogLevel, string)"/> has written.</summary>
    public LogRecord(string logLine)
    {
        var header = HeaderExpression.Match(logLine);
        if (!header.Success) throw new FormatException($"Can't parse log line: {logLine}");
        Time = Parse(header.Groups["time"].Value, DateTime.Parse).ToUnixTimestamp();
        Tag = header.Groups["tag"].Value;
        Level = Parse(header.Groups["level"].Value, Enum.Parse<LogLevel>);
        Message = logLine[header.Length..];
    }

    /// <summary>
    /// No field may be empty or contain "]". In "[time] [Net] [Info] hello" the match ends just
    /// before "hello", so its length is where the message starts.
    /// </summary>
    [GeneratedRegex(@"^\[(?<time>[^\]]+)\] \[(?<tag>[^\]]+)\] \[(?<level>[^\]]+)\] ", RegexOptions.Multiline)]
    public static partial Regex HeaderExpression { get; }

    /// <summary>Whole seconds of Unix time.</summary>
    public long Time { get; }
    public string Tag { get; } = "";
    public LogLevel Level { get; }
    public string Message { get; } = "";

    /// <summary>About how many bytes of memory the record takes.</summary>
    public int Size { get; }

    public static string ToLogLine(DateTime dateTime, string tag, LogLevel level, string message) => $"[{dateTime}] [{tag}] [{level}] {message}\n";
    public static string ToLogLine(long time, string tag, LogLevel level, string message) => ToLogLine(time.FromUnixTimestamp(), tag, level, message);

    public override string ToString() => ToLogLine(Time, Tag, Level, Message);

    static T Parse<T>(string text, Func<string, T> parse)
    {
        try
        {
            return parse(text);
        }
        catch (Exception error)
        {
            // The caller sees one exception type for a bad time or level, with the cause kept
            // inside.
            throw new FormatException($"Can't parse {text} as {typeof(T).Name}", error);
        }
    }
}
