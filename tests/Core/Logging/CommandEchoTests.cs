/*
 * Checks what the console logger shows of received commands, how it treats its own lines when they
 * return, and how JsonParser writes envelopes. Console lines are gathered from the static
 * EngineConsole.Received event between constructor and Dispose.
 */
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;

namespace Tests;

public sealed class CommandEchoTests : IDisposable
{
    readonly List<(string Text, ConsoleLineKind Kind)> lines = [];
    readonly JsonParser parser = new();

    public CommandEchoTests() => EngineConsole.Received += Hear;
    public void Dispose() => EngineConsole.Received -= Hear;
    void Hear(string text, string trace, ConsoleLineKind kind) => lines.Add((text, kind));

    /// <summary>
    /// Three messages give two lines: the entity position command is not shown, and the one without
    /// cmd_id is an error. The match key is masked before the line goes out.
    /// </summary>
    [Fact]
    public void Commands_are_shown_without_their_secrets()
    {
        EngineConsoleLogger.LogReceiveSequance("""
            [{"cmd_id":"xclient.entity_pos.all"},{"cmd_id":"xclient.match.create","data":{"match_key":"abc"}},{"data":1}]
            """, parser);
        Assert.Equal(2, lines.Count);
        Assert.StartsWith("0 RECEIVED [xclient.match.create] ::\n{", lines[0].Text);
        Assert.Contains("\"match_key\": \"***\"", lines[0].Text);
        Assert.StartsWith("0 RECEIVED MSG WITHOUT cmd_id ::\n", lines[1].Text);
        Assert.Equal(ConsoleLineKind.Error, lines[1].Kind);
    }

    /// <summary>
    /// The first return of the written line is swallowed. The same text once more counts as new and
    /// gets its own prefix.
    /// </summary>
    [Fact]
    public void A_line_that_comes_back_is_dropped_once()
    {
        var logger = new EngineConsoleLogger();
        logger.Log("Tag", LogLevel.Warning, "text");
        logger.Log("Engine", LogLevel.Info, "[Warning] [Tag]: text");
        logger.Log("Engine", LogLevel.Info, "[Warning] [Tag]: text");
        Assert.Equal([("[Warning] [Tag]: text", ConsoleLineKind.Warning), ("[Info] [Engine]: [Warning] [Tag]: text", ConsoleLineKind.Log)], lines);
    }

    enum Kind { CasinoToken }

    sealed class Envelope
    {
        public Kind Field = Kind.CasinoToken;
        public int Property { get; set; }
    }

    /// <summary>
    /// The two writers differ: serialize leaves out the property and writes the enum as a camel
    /// case name, while serializeNode includes the property and writes the number.
    /// </summary>
    [Fact]
    public void Envelopes_are_their_fields()
    {
        Assert.Equal("""{"Field":"casinoToken"}""", parser.serialize(new Envelope()));
        Assert.Equal("""{"Field":0,"Property":0}""", parser.serializeNode(new Envelope()).ToString(Newtonsoft.Json.Formatting.None));
    }
}
