using System.Text;

namespace Halden.RemoteLog;

public static class StringLengthLimiter
{
    /// <summary>As much of the text as fits into a number of bytes. A character is never split.</summary>
    public static byte[] GetBytes(Encoding encoding, string text, int maxLength, out bool wasTrimmed)
    {
        wasTrimmed = encoding.GetByteCount(text) > maxLength;
        if (!wasTrimmed) return encoding.GetBytes(text);
        int end = 0, room = maxLength;
        foreach (var character in text.EnumerateRunes())
        {
            room -= encoding.GetByteCount(text.AsSpan(end, character.Utf16SequenceLength));
            if (room < 0) break;
            end += character.Utf16SequenceLength;
        }
        return encoding.GetBytes(text, 0, end);
    }
}
