using Engine;
using Game.Scenes;
using Halden.App;
using Halden.Combat.Biomes;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Data.Cards;
using Halden.Data.Settings;
using Halden.Data.Sync;

namespace Tests;

/// <summary>Brings a new game straight into a match, with the data that ships with it.</summary>
static class PreparedField
{
    /// <returns>The scope of the battle.</returns>
    public static Scope Enter(App app, MapData map)
    {
        var files = app.Scope.Get<StaticFileController>();
        Directory.CreateDirectory(files.GetPath("dict"));
        foreach (string file in Directory.GetFiles(Assets.PathOf("data"))) File.Copy(file, files.GetPath("dict", Path.GetFileName(file)));
        foreach (var type in (Type[])[typeof(BiomeService), typeof(CardService), typeof(ComebackService), typeof(ServerSettingsService)])
            ((IService)app.Scope.Get(type)).LoadService(default).GetAwaiter().GetResult();
        app.Scope.Get<BiomeService>().SetActiveBiome("biome_forest");
        app.Scenes.Replace("game");
        PreparedMatch.Begin(TheGame.gameContainer!, map);
        return TheGame.gameContainer!;
    }
}
