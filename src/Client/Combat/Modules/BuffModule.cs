using Halden.Combat.Entities;
using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Runs parts on its own entity at one moment of that entity's life, and with it they end.</summary>
public abstract class BuffModule : PartModule, ICustomData
{
    CancellationTokenSource life = null!;

    [DataName("parts", Ignore = true)] public List<Part> Parts { get; private set; } = [];

    public void Parse(DataParser parser, JToken token) => Parts = parser.ParseListWithType<Part>(token, "parts");

    public override void Initialize(IEntity parent) => life = CancellationTokenSource.CreateLinkedTokenSource(entityService.Life);

    public override void Dispose()
    {
        life.Cancel();
        life.Dispose();
    }

    protected void Run() => Run(life.Token);
    protected void Run(CancellationToken token) => DoParts(Parts, Parent, default, token).Forget();
}
