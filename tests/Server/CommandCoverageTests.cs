/*
 * Finds by reflection the command types whose name starts with "xserver.", sends an instance of
 * each as a logged-in guest, and lists those that the server answers as unknown.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Tests;

public class CommandCoverageTests
{
    [Fact]
    public void The_server_answers_every_command_that_the_client_can_send()
    {
        using var server = new ServerAlone("2030-01-01T12:00Z");
        var sent = typeof(QvCommandServer).Assembly.GetTypes()
            .Where(type => type.GetCustomAttribute<CommandDataAttribute>()?.Name.StartsWith("xserver.") == true)
            .ToArray();
        // With nothing found, the check below would pass without testing anything.
        Assert.NotEmpty(sent);
        var guest = server.LogIn(1001);
        Assert.Empty(sent.Where(IsUnknown).Select(type => type.Name));

        // Most of them are refused without their arguments; none may make the server fail.
        bool IsUnknown(Type command)
        {
            // Skips the constructors, so commands that demand arguments can be made too.
            guest.Ask((IData)RuntimeHelpers.GetUninitializedObject(command));
            return guest.HeardOf<OnErrorMessageCommand>().Any(error => error.message!.StartsWith("Unknown command"));
        }
    }
}
