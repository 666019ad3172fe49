namespace Client;

/// <summary>Four rows of five texts about a pet: level or rebirths, life, attack, defence and agility.</summary>
public static class PetTable
{
    /// <summary>Rows that a layout lacks are left out. Of the captions the second is for pets that are fed with spirit stones.</summary>
    public static void Show(PetInfo pet, List<Label> born, List<Label> now, List<Label> forecast, List<Label> growth, List<Label> captions)
    {
        var (values, isFed) = (new PetValues(pet), Singleton<PetLogic>.Instance.isMM(pet.petId));
        Write(born, values.BornLevel, values.Born);
        Write(now, pet.level, values.Current);
        if (isFed)
            Write(forecast, pet.level, new(pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg));
        else
            Write(forecast, values.TopLevel, values.Forecast);

        ShowCaptions(captions, isFed);
        // Pills and marrow may have brought a pet further than others come.
        var most = isFed ? null : Singleton<PetLogic>.Instance.GetMostGrowth(pet);
        Write(growth,
            [values.Lives,
                .. values.Growth.Select((each, i) => most == null ? $"{each:F2}" : $"{each:F2}|{Math.Max(each, most[i]):F2}")]);
    }

    public static void ShowCaptions(List<Label> captions, bool isFed)
    {
        for (var i = 0; i < captions.Count; i++)
            captions[i].SetActiveEx(isFed == (i == 1));
    }

    /// <summary>Grade of a kind for its growth: 1 for common pets, above the stars for noble ones.</summary>
    public static int StageOf(MonsterDefine kind) => kind.quality switch { 0 => 1, 1 => 6, 2 => 7, _ => 0 };

    public static void Write(List<Label> row, long first, PetFour values) =>
        Write(row, [$"{first}", .. values.All.Select(value => $"{value}")]);

    /// <summary>Into as many texts as the row has.</summary>
    public static void Write(List<Label> row, List<string> texts)
    {
        for (var i = 0; i < row.Count && i < texts.Count; i++)
            row[i].Text = texts[i];
    }
}
