using Engine;

namespace Gallery.Combat;

static class FieldExhibits
{
    [Exhibit("field", After = 1.9)]
    static void Field(Scenes scenes) => scenes.Replace("game").Add(new SampleBattle());
}
