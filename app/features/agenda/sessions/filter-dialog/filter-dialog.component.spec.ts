import { TestBed } from '@angular/core/testing';
import { session, textLocation, track } from '@demo/records';
import { FilterMode } from '../session-filter';
import { FilterDialogComponent } from './filter-dialog.component';

describe('the filter dialog', () => {
  const close = vi.fn();
  let host: HTMLElement;

  /** Each row's name with the state of its mark. */
  const rows = () =>
    [...host.querySelectorAll('[role=checkbox]')].map(
      (row) => `${row.textContent!.trim()} ${row.getAttribute('aria-checked')}`,
    );
  const counts = () =>
    [...host.querySelectorAll('fieldset button')].map(({ textContent }) => textContent!.trim());
  const buttons = () => [...host.querySelectorAll('button')];

  async function tap(name: string): Promise<void> {
    const button = buttons().find(
      (candidate) =>
        (candidate.getAttribute('aria-label') ?? candidate.textContent!.trim()) === name,
    );
    button!.click();
    await fixture.whenStable();
  }
  let fixture: ReturnType<typeof TestBed.createComponent<FilterDialogComponent>>;

  beforeEach(() => {
    close.mockReset();
    fixture = TestBed.createComponent(FilterDialogComponent);
    fixture.componentRef.setInput('dialog', { close });
    fixture.componentRef.setInput('data', {
      allFilters: [
        track({ id: 1, name: 'Streets', order: 2 }),
        track({ id: 2, name: 'Trams', order: 2, parent_track: 1 }),
        track({ id: 3, name: 'Walks', order: 1, parent_track: 1 }),
        track({ id: 4, name: 'Too deep', parent_track: 3 }),
        track({ id: 5, name: 'Heat', order: 1 }),
      ],
      allLocations: [textLocation({ id: 9, location_name: 'Garden' })],
      sessions: [
        session({ tracks: [1, 3], location: [9] }),
        session({ tracks: [3] }),
        session({ location: [9] }),
      ],
      currentFilter: { filters: [3, 77], locations: [], filterMode: FilterMode.Additive },
      filterMode: FilterMode.Additive,
    });
    fixture.autoDetectChanges();
    host = fixture.nativeElement;
  });

  it('offers tracks in their order with those below them, then places', () => {
    expect(rows()).toEqual([
      'Heat false',
      'Streets mixed',
      'Walks true',
      'Trams false',
      'Garden false',
    ]);
  });

  it('chooses a track with all below it, and the last one below with it', async () => {
    const states = async (name: string) => {
      await tap(name);
      return rows().slice(1, 4).join();
    };
    expect(await states('Trams')).toBe('Streets true,Walks true,Trams true');
    expect(await states('Walks')).toBe('Streets mixed,Walks false,Trams true');
    expect(await states('Streets')).toBe('Streets true,Walks true,Trams true');
    expect(await states('Streets')).toBe('Streets false,Walks false,Trams false');
  });

  it('counts what each mode would leave, and hands over what was chosen', async () => {
    expect(counts()).toEqual(['Containing (2)', 'Only (2)']);
    await tap('Garden');
    expect(counts()).toEqual(['Containing (3)', 'Only (1)']);
    await tap('Only (1)');
    await tap('Save');
    // What is no longer offered drops out.
    expect(close).toHaveBeenCalledWith({
      filters: [3],
      locations: [9],
      filterMode: FilterMode.Subtractive,
    });
  });

  it('hands over nothing when it is cancelled', async () => {
    await tap('Garden');
    await tap('Close');
    expect(close).toHaveBeenCalledWith();
  });
});
