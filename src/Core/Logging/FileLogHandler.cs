/*
 * Appends log lines to numbered files and moves on when one is full, overwriting the oldest once
 * the ring is complete. Init must come before Log, and Uninit makes the next Init start again at
 * file 0.
 */
using System.Text;

namespace Quillfen.Stratum.Logging;

/// <summary>Writes each message as a line into a ring of files of limited size.</summary>
public class FileLogHandler(FileLogHandler.Settings settings) : ILogHandler
{
    readonly Settings settings = settings ?? throw new ArgumentNullException(nameof(settings));
    /// <summary>
    /// An index of -1 means not initialised; the first switch raises it to 0.
    /// </summary>
    int sumLength, currentFileIndex = -1;

    public void Init() => SwitchFile();
    public void Uninit()
    {
        sumLength = 0;
        currentFileIndex = -1;
    }

    public void Log(string tag, LogLevel logLevel, string message)
    {
        if (currentFileIndex < 0) throw new InvalidOperationException("Uninited logHandler used. Call Init() before log anything");
        AddText(LogRecord.ToLogLine(MainThread.Time.GetLocalNow().DateTime, tag, logLevel, message));
    }

    public string[] GetLogFiles() => Directory.GetFileSystemEntries(settings.FilesPath, $"{settings.FileName}_*.log");
    public string GetFilePath(int index) => $"{settings.FilesPath}/{settings.FileName}_{index}.log";

    void SwitchFile()
    {
        // With a count of 3 the index runs 0, 1, 2, 0. A count of 0 wraps to 4294967295, so the
        // index just keeps rising.
        int index = currentFileIndex < (long)unchecked(settings.MaxFilesCount - 1) ? currentFileIndex + 1 : 0;
        // Replaces what an earlier round left in this file. The header isn't counted towards the
        // size.
        File.WriteAllText(GetFilePath(index), $"{settings.Header}\n{Environment.NewLine}");
        sumLength = 0;
        currentFileIndex = index;
    }

    void AddText(string text)
    {
        File.AppendAllText(GetFilePath(currentFileIndex), text);
        sumLength += Encoding.UTF8.GetByteCount(text);
        // Checked after the append, so a message is never split between files.
        if (sumLength > settings.MaxFileSize) SwitchFile();
    }

    /// <param name="MaxFileSize">In bytes; the line that goes beyond it is the last one.</param>
    public record Settings(string FilesPath, string FileName, string Header, uint MaxFileSize, uint MaxFilesCount)
    {
        public override string ToString() =>
            $"FilePath: {FilesPath}; FileName: {FileName}; Header: {Header}; "
            + $"MaxFileSize: {MaxFileSize}; MaxFilesCount: {MaxFilesCount}";
    }
}
