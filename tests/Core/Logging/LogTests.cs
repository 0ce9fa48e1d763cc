/*
 * Covers the way of a log message through LogManager to its handlers, the masking of secrets in
 * text, and the logging of exceptions. The handlers here are Recorders that write to one shared
 * list, so the order between them can be compared too.
 */
using Quillfen.Stratum.Logging;

namespace Tests;

public class LogTests
{
    [Fact]
    public void Handlers_hear_everything_in_order()
    {
        var log = new List<string>();
        var manager = new LogManager();
        Recorder a = new("a", log), b = new("b", log);
        manager.RegisterLogHandler(a);
        manager.RegisterLogHandler(b);
        // Registering the same handler again changes nothing: it gets no second init, hears a
        // message once, and the count stays 2.
        manager.RegisterLogHandler(a);
        manager.Log("Tag", LogLevel.Info, "text");
        manager.LogResponsible = new DefaultLogResponsible();
        manager.Log("Tag", LogLevel.Debug, "kept");
        Assert.Same(a, manager.GetHandler<Recorder>());
        Assert.Equal(2u, manager.GetHandlerCount<Recorder>());
        manager.UregisterAll();
        // After all handlers are removed a message is dropped without an error.
        manager.Log("Tag", LogLevel.Info, "unheard");
        Assert.Equal(["a init", "b init", "a Tag Info text", "b Tag Info text", "a Tag Debug kept", "b Tag Debug kept", "a uninit", "b uninit"], log);
    }

    /// <summary>
    /// Keys must match in full, so "sid" is masked and "side" is not. An escaped quote does not end
    /// a value, JSON inside a string is searched too, and an object is replaced as a whole. A value
    /// cut off before its end is masked and closed with a quote. Prose that only mentions a token
    /// stays as it is.
    /// </summary>
    [Theory]
    [InlineData("""{"data":{"match_key":"abc","map_id":"m"}}""", """{"data":{"match_key":"***","map_id":"m"}}""")]
    [InlineData("""{"sid" : "a\"b", "side": "left"}""", """{"sid" : "***", "side": "left"}""")]
    [InlineData("""{"purchase": "{\"purchaseToken\":\"abc\",\"count\":1}"}""", """{"purchase": "{\"purchaseToken\":\"***\",\"count\":1}"}""")]
    [InlineData("""{"receipt_data":{"id":{"a":1}},"x":2}""", """{"receipt_data":"***","x":2}""")]
    [InlineData("""broken {"request_auth":"abc""", """broken {"request_auth":"***""" + "\"")]
    [InlineData("https://host/?sid=abc&user=5", "https://host/?sid=***&user=5")]
    [InlineData("""Unknown message: {"message": "see you at 8"}""", """Unknown message: {"message": "***"}""")]
    [InlineData("The token list has 3 entries", "The token list has 3 entries")]
    public void Secrets_do_not_reach_the_log(string said, string written) => Assert.Equal(written, Secrets.Mask(said));

    [Fact]
    public void An_exception_is_logged_with_its_cause()
    {
        (string Text, string Trace, ConsoleLineKind) line = default;
        void Hear(string text, string trace, ConsoleLineKind kind) => line = (text, trace, kind);
        EngineConsole.Received += Hear;
        // Both exceptions are really thrown, because an exception gets its stack trace only by
        // that, and the trace must name this method.
        try { try { throw new FormatException("cause"); } catch (Exception cause) { throw new InvalidOperationException("effect", cause); } }
        catch (Exception error) { EngineConsole.LogException(error); }
        EngineConsole.Received -= Hear;
        Assert.Contains("effect", line.Text);
        Assert.Contains("cause", line.Text);
        Assert.Contains(nameof(An_exception_is_logged_with_its_cause), line.Trace);
    }

    /// <summary>
    /// Puts its name before each entry, so that two recorders on one list can be told apart.
    /// </summary>
    sealed class Recorder(string name, List<string> log) : ILogHandler
    {
        public void Init() => log.Add($"{name} init");
        public void Uninit() => log.Add($"{name} uninit");
        public void Log(string tag, LogLevel logLevel, string message) => log.Add($"{name} {tag} {logLevel} {message}");
    }
}
